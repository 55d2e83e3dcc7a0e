export const HIDDEN = '<hidden>'

/** Any setting may hold a password, a certificate or a whole configuration file; numbers and switches can't. */
export const loggedValue = (value: unknown): unknown =>
  value == null || typeof value === 'number' || typeof value === 'boolean' ? value : HIDDEN
