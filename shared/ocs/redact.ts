const HIDDEN = '<hidden>'

/** Any setting may hold a password, a certificate or a whole configuration file; numbers and switches can't. */
export const loggedValue = (value: unknown): unknown =>
  value == null || typeof value === 'number' || typeof value === 'boolean' ? value : HIDDEN

/** `value`, `value_string`, `default_value` and the like, but not the members of a compound, which have names to log. */
const holdsValue = (field: string) => /^(default_)?(\w+_)?value(_(?!compound)|$)/.test(field)

/** A message to or from the service, as the log may show it. */
export function redact(message: unknown): unknown {
  if (Array.isArray(message)) return message.map(redact)
  if (typeof message !== 'object' || message === null) return message
  return Object.fromEntries(
    Object.entries(message).map(([field, value]) => [field, holdsValue(field) ? loggedValue(value) : redact(value)]),
  )
}
