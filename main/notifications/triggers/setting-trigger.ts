import type { NotificationDefinition } from '#shared/notifications/system-notifications'
import type { DeviceSettingRecord } from '#shared/slices/devices'

/** What follows from a change of certain device settings. */
export abstract class SettingTrigger {
  /** Names of the settings that it handles. */
  abstract readonly TriggerSettings: readonly string[]

  /** Without a previous record the setting is new, or is handed over again although it didn't change. */
  abstract onSettingChanged(
    deviceId: string,
    productName: string,
    previous: DeviceSettingRecord | undefined,
    current: DeviceSettingRecord,
  ): NotificationDefinition[]

  onDeviceDisconnected(_deviceId: string): void {}
}
