import { DEVICE_SETTING_VOICE_SILENT_DETECTED } from '#shared/constants/device-settings'
import { isVoiceSilentDetected } from '#shared/constants/voice-detection'
import type { DeviceSettingRecord } from '#shared/slices/devices'
import type { MuteReminderNotificationService } from '../mute-reminders/notification-service'
import { SettingTrigger } from './setting-trigger'

export class VoiceSilentTrigger extends SettingTrigger {
  readonly TriggerSettings = [DEVICE_SETTING_VOICE_SILENT_DETECTED]

  constructor(private readonly muteReminders: MuteReminderNotificationService) {
    super()
  }

  onSettingChanged(
    deviceId: string,
    productName: string,
    previous: DeviceSettingRecord | undefined,
    current: DeviceSettingRecord,
  ): [] {
    if (isVoiceSilentDetected(current) && !(previous && isVoiceSilentDetected(previous))) {
      this.muteReminders.handleVoiceSilentDetected(deviceId, productName)
    }
    return []
  }
}
