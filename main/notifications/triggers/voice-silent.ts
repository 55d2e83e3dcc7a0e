import { DEVICE_SETTING_VOICE_SILENT_DETECTED } from '#shared/constants/device-settings'
import type { MuteReminderNotificationService } from '../mute-reminders/speech-reminders'
import { isVoiceSilentDetected } from '../voice-detection'
import { type SettingChange, SettingTrigger } from './setting-trigger'

export class VoiceSilentTrigger extends SettingTrigger {
  readonly TriggerSettings = [DEVICE_SETTING_VOICE_SILENT_DETECTED]

  constructor(private readonly speechReminders: MuteReminderNotificationService) {
    super()
  }

  onSettingChanged({ deviceId, productName, previous, current }: SettingChange): [] {
    if (isVoiceSilentDetected(current) && !(previous && isVoiceSilentDetected(previous))) {
      this.speechReminders.handleVoiceSilentDetected(deviceId, productName)
    }
    return []
  }
}
