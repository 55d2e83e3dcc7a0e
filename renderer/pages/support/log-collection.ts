import { createSelector } from '@reduxjs/toolkit'
import type { DeviceLogRequest } from '#bridge/contract'
import { DEVICE_SETTING_CORE_DUMP_LOG, DEVICE_SETTING_SYSTEM_LOG } from '#shared/constants/device-settings'
import type { DeviceRecord } from '#shared/slices/devices'
import type { RootState } from '#shared/store/store'

/** 0 for logs, 1 for crash reports. Serves as index into the pairs and tables below. */
export type LogType = 0 | 1
export const LOG_TYPES = [0, 1] as const

const LogTypeSettings = [DEVICE_SETTING_SYSTEM_LOG, DEVICE_SETTING_CORE_DUMP_LOG] as const
export const LogTypeLabels = ['DEVICE_INFO_LOGS.SAVE_LOGS', 'DEVICE_INFO_LOGS.SAVE_CRASH_REPORTS'] as const

type Pair = readonly [logs: boolean, crashReports: boolean]

/** What to fetch from each device, by the device's id. */
export type LogSelection = Readonly<Record<string, Pair>>

export interface LogDevice {
  device: DeviceRecord
  available: Pair
}

/** The attached devices that can write a log or a crash report. */
export const selectLogDevices = createSelector(
  [(state: RootState) => state.devicesReducer.devices, (state: RootState) => state.devicesReducer.deviceSettingsMeta],
  (devices, settings): LogDevice[] =>
    devices
      .filter(({ attached }) => attached)
      .map((device) => {
        const has = (type: LogType) => settings[device.deviceId]?.some(({ name }) => name === LogTypeSettings[type]) ?? false
        return { device, available: [has(0), has(1)] as const }
      })
      .filter(({ available }) => available.includes(true)),
)

/** The requests for the chosen logs, without those of devices that are gone. */
export const chosenLogs = (devices: readonly LogDevice[], selection: LogSelection): DeviceLogRequest[] =>
  LOG_TYPES.flatMap((type) =>
    devices
      .filter(({ device, available }) => available[type] && selection[device.deviceId]?.[type])
      .map(({ device: { deviceId } }) => ({ deviceId, setting: LogTypeSettings[type] })),
  )
