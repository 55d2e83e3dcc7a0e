import { DEVICE_SETTING_MICROPHONE_MUTE_STATE, DEVICE_SETTING_MUTE_REMINDER_COMPOUND } from '#shared/constants/device-settings'
import { readFlag } from '#shared/device-settings/values'
import type { NotificationDefinition } from '#shared/notifications/system-notifications'
import { aboutDevice } from '../about-device'
import { getMuteReminderCompoundValues } from '../mute-reminders/mode'
import type { MuteReminderNotificationService } from '../mute-reminders/notification-service'
import type { MuteReminderScheduler } from '../mute-reminders/scheduler'
import { type SettingChange, SettingTrigger } from './setting-trigger'

interface KnownDevice {
  productName: string
  isMuted?: boolean
}

/** Tells that a device is muted, or not any more, and keeps the reminders informed. */
export class MuteStateTrigger extends SettingTrigger {
  readonly TriggerSettings = [DEVICE_SETTING_MICROPHONE_MUTE_STATE, DEVICE_SETTING_MUTE_REMINDER_COMPOUND]
  private readonly devices = new Map<string, KnownDevice>()
  /** By product name: a device that is attached in two ways has two ids. */
  private readonly lastMuted = new Map<string, boolean>()

  constructor(
    private readonly scheduler: MuteReminderScheduler,
    private readonly speechReminders: MuteReminderNotificationService,
  ) {
    super()
  }

  onSettingChanged({ deviceId, productName, previous, current }: SettingChange): NotificationDefinition[] {
    const device = this.getDevice(deviceId, productName)
    if (current.name === DEVICE_SETTING_MUTE_REMINDER_COMPOUND) {
      this.scheduler.updateMuteReminderMode(productName, getMuteReminderCompoundValues(current))
      return []
    }
    const isMuted = readFlag(current)
    const wasMuted = readFlag(previous) ?? device.isMuted ?? this.lastMuted.get(productName)
    if (isMuted === undefined) return []
    device.isMuted = isMuted
    if (isMuted === wasMuted) return []
    this.lastMuted.set(productName, isMuted)
    this.scheduler.updateDeviceMuteState(productName, isMuted)
    if (!isMuted) this.speechReminders.clearCooldownForDevice(deviceId)
    return wasMuted === undefined ? [] : [aboutDevice(isMuted ? 'MUTE_ON' : 'MUTE_OFF', productName)]
  }

  override onDeviceDisconnected(deviceId: string): void {
    const device = this.devices.get(deviceId)
    if (!device) return
    this.devices.delete(deviceId)
    this.lastMuted.delete(device.productName)
    this.scheduler.stopRemindersForDevice(device.productName)
  }

  private getDevice(deviceId: string, productName: string): KnownDevice {
    const device = this.devices.get(deviceId) ?? { productName }
    this.devices.set(deviceId, device)
    if (device.productName !== productName) {
      this.lastMuted.delete(device.productName)
      this.scheduler.rename(device.productName, productName)
      device.productName = productName
    }
    return device
  }
}
