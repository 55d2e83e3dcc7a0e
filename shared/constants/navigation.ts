// Keys of the keyboard
export const ARROW_LEFT = 'ArrowLeft'
export const ARROW_RIGHT = 'ArrowRight'
export const ARROW_UP = 'ArrowUp'
export const ARROW_DOWN = 'ArrowDown'
export const LETTER_S = 's'

// Categories and rows of the device settings
export const ADMIN_CATEGORY = 'Admin'
export const GENERAL_CATEGORY = 'General'
export const VOICE_PROMPTS_AND_TONES_CATEGORY = 'Voice Prompts & Tones'
export const CALLS_SETTING = 'Calls'
export const MANAGE_ALL_SETTING = 'Manage All'

// The screens at the top of the page
export const SCREEN_MAIN = 'main'
export const SCREEN_EULA = 'eula'
export const SCREEN_LOGIN = 'login'
export const SCREEN_WELCOME = 'welcome'

/** The query parameter that names the device of a page. */
export const DEVICE_ID_STRING = 'deviceId'
