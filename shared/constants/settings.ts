// Categories and rows of the device settings
export const ADMIN_CATEGORY = 'Admin'
export const GENERAL_CATEGORY = 'General'
export const VOICE_PROMPTS_AND_TONES_CATEGORY = 'Voice Prompts & Tones'
export const CALLS_SETTING = 'Calls'
export const MANAGE_ALL_SETTING = 'Manage All'

/** The status of a setting that the administrator's policy locks. */
export const SettingStatus = { DeviceSettingsPolicy: 'DeviceSettingsPolicy' } as const
export type SettingStatus = keyof typeof SettingStatus

/** Who asked for a change; only the user's own changes are refused while a setting is locked. */
export const SettingChangeSource = { User: 'User' } as const
export type SettingChangeSource = keyof typeof SettingChangeSource

/** A device setting with one of these statuses can't be changed now. */
export const RESTRICTED_SETTING_STATUSES: readonly string[] = ['UserIsInCall', 'DFUCallInProgressError', 'DeviceSettingsPolicy']
