import type { NotificationDefinition } from '#shared/notifications/system-notifications'
import type { DeviceSettingRecord } from '#shared/slices/devices'

export interface SettingChange {
  deviceId: string
  productName: string
  /** Missing when the setting is new, or is handed over again although it didn't change. */
  previous?: DeviceSettingRecord
  current: DeviceSettingRecord
}

/** What follows from a change of certain device settings. */
export abstract class SettingTrigger {
  /** Names of the settings that it handles. */
  abstract readonly TriggerSettings: readonly string[]

  abstract onSettingChanged(change: SettingChange): NotificationDefinition[]

  onDeviceDisconnected(_deviceId: string): void {}
}
