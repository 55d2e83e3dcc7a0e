const HIDDEN = '<hidden>'

/** Any setting may hold a password, a certificate or a whole configuration file; numbers and switches can't. */
export const loggedValue = (value: unknown): unknown =>
  value == null || typeof value === 'number' || typeof value === 'boolean' ? value : HIDDEN

/** `value`, `value_string`, `default_value` and the like, but not the members of a compound, whose names are logged. */
const SETTING_VALUE = /(^|_)value($|_(?!compound))/
const CREDENTIALS = new Set(['jwt', 'jwtToken', 'tenantToken'])

/** A message to or from the service, as the log may show it. */
export function redact(message: unknown): unknown {
  if (Array.isArray(message)) return message.map(redact)
  if (typeof message !== 'object' || message === null) return message
  return Object.fromEntries(
    Object.entries(message).map(([field, value]) => [
      field,
      SETTING_VALUE.test(field) || CREDENTIALS.has(field) ? loggedValue(value) : redact(value),
    ]),
  )
}
