import type { NotificationDefinition } from '#shared/notifications/system-notifications'
import type { DeviceSettingRecord } from '#shared/slices/devices'

export interface SettingChange {
  deviceId: string
  productName: string
  /** Missing when the setting is new, or is passed on again although it didn't change. */
  previous?: DeviceSettingRecord
  current: DeviceSettingRecord
}

/** Decides which notifications follow when certain device settings change. */
export abstract class SettingTrigger {
  /** The names of these settings. */
  abstract readonly TriggerSettings: readonly string[]

  abstract onSettingChanged(change: SettingChange): NotificationDefinition[]

  onDeviceDisconnected(_deviceId: string): void {}
}
