import { readFlag, readText } from '#shared/device-settings/values'
import type { DeviceSettingRecord } from '#shared/ocs/records'

const DETECTED = 'Voice Detection'

/** Whether a "Voice Silent Detected" record says that someone speaks into a muted microphone. */
export const isVoiceSilentDetected = (setting: DeviceSettingRecord): boolean => readFlag(setting) === true || readText(setting) === DETECTED
