import type { DeviceSettingRecord } from '../ocs/records'

const DETECTED = 'Voice Detection'

/** Whether a "Voice Silent Detected" record says that someone speaks into a muted microphone. */
export const isVoiceSilentDetected = ({ value, value_bool, value_enum }: DeviceSettingRecord): boolean =>
  value_bool === true || value_enum === DETECTED || value === DETECTED
