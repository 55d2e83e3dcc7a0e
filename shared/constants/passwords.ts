// The rules for the admin password of a room device.
export const PASSWORD_MIN_LENGTH = 15
export const PASSWORD_REGEX_LOWERCASE = /[a-z]/g
export const PASSWORD_REGEX_UPPERCASE = /[A-Z]/g
export const PASSWORD_REGEX_NUMBERS = /[0-9]/g
export const PASSWORD_REGEX_SPECIAL_CHARS = /[^a-zA-Z0-9]/g

/** The password that room devices have from the factory. The first-time configuration sends it as the old password. */
export const PASSWORD_FTC_DEFAULT = 'kit-lanterns'
