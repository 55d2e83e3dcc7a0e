// The screens at the top of the page
export const SCREEN_MAIN = 'main'
export const SCREEN_EULA = 'eula'
export const SCREEN_LOGIN = 'login'
export const SCREEN_WELCOME = 'welcome'

/** The query parameter that names the device of a page. */
export const DEVICE_ID_STRING = 'deviceId'
