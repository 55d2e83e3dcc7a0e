export const HIDDEN = '<hidden>'

/** Hides every value but numbers and switches, as it may be a password, a certificate or a whole configuration file. */
export const loggedValue = (value: unknown): unknown =>
  value == null || typeof value === 'number' || typeof value === 'boolean' ? value : HIDDEN
