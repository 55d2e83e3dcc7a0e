import type { ApplicationSettingId } from '#shared/app-settings/table'

export const DEVICE_NOTIFICATIONS: readonly ApplicationSettingId[] = [
  'DeviceAlertsBatteryLow',
  'DeviceAlertsDeviceCharging',
  'DeviceAlertsDeviceSoftwareUpdate',
  'DeviceAlertsMute',
]

export const WELLNESS_NOTIFICATIONS: readonly ApplicationSettingId[] = ['Hydration', 'VisionBreak']

/** Everything that the master switch of notifications governs. */
export const ALL_NOTIFICATIONS: readonly ApplicationSettingId[] = [
  'DeviceAlerts',
  ...DEVICE_NOTIFICATIONS,
  ...WELLNESS_NOTIFICATIONS,
  'Wellbeing',
]
