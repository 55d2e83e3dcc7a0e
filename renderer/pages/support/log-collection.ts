import { createSelector } from '@reduxjs/toolkit'
import type { TFunction } from 'i18next'
import { DEVICE_SETTING_CORE_DUMP_LOG, DEVICE_SETTING_SYSTEM_LOG } from '#shared/constants/device-settings'
import { log } from '#shared/log'
import { postNotification } from '#shared/notifications/toasts'
import { runCloudDiagnostic, setDeviceSetting } from '#shared/ocs/requests'
import type { DeviceRecord } from '#shared/slices/devices'
import { type RootState, store } from '#shared/store/store'
import { desktopBridge } from '../../bridge'

/** 0 for logs, 1 for crash reports; the tables and pairs below go by it. */
export type LogType = 0 | 1
export const LOG_TYPES = [0, 1] as const

const LogTypeSettings = [DEVICE_SETTING_SYSTEM_LOG, DEVICE_SETTING_CORE_DUMP_LOG] as const
const LogTypeSuffix = ['logs', 'dumps'] as const
export const LogTypeLabels = ['DEVICE_INFO_LOGS.SAVE_LOGS', 'DEVICE_INFO_LOGS.SAVE_CRASH_REPORTS'] as const
const LogTypeSuccess = ['NOTIFICATIONS.LOGS_SUCCESS', 'NOTIFICATIONS.CRASH_REPORTS_SUCCESS'] as const
const LogTypeErrors = ['NOTIFICATIONS.LOGS_FAILED', 'NOTIFICATIONS.CRASH_REPORTS_FAILED'] as const

type Pair = readonly [logs: boolean, crashReports: boolean]

/** What to fetch from each device, by its id. */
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

/** Characters that separate folders, or that some system takes in no file name. */
const NOT_IN_FILE_NAMES = /[\s<>:"/\\|?*\u0000-\u001F]+/g

/** The path beside the archive for what a device writes. */
export function deviceLogPath(archivePath: string, productName: string, type: LogType): string {
  const separator = archivePath.includes('\\') ? '\\' : '/'
  const folder = archivePath.slice(0, archivePath.lastIndexOf(separator) + 1)
  return `${folder}${productName.toLowerCase().replaceAll(NOT_IN_FILE_NAMES, '-')}-${LogTypeSuffix[type]}.gz`
}

/** Devices of one name would write into one file. */
function keepApart(path: string, taken: Set<string>): string {
  let free = path
  for (let number = 2; taken.has(free); number++) free = path.replace(/\.gz$/, `-${number}.gz`)
  taken.add(free)
  return free
}

/** Lets a device write a log, and returns the file's path once it is there. */
async function fetchDeviceLog({ deviceId, productName }: DeviceRecord, type: LogType, path: string, t: TFunction) {
  const name = LogTypeSettings[type]
  const tell = (text: string, outcome: 'success' | 'error') => postNotification(`${productName} - ${t(text)}`, outcome)
  try {
    const result = await setDeviceSetting(deviceId, name, path)
    log.info(`setDeviceSetting result for ${name} on ${productName}:`, result)
    if (result.status) {
      tell(LogTypeSuccess[type], 'success')
      return path
    }
    log.error(`Failed to download logs from device ${deviceId}, error: ${result.errorDesc}`)
  } catch (error) {
    log.error(`Failed to generate device logs for ${productName}:`, error)
  }
  tell(LogTypeErrors[type], 'error')
  return undefined
}

function fetchDeviceLogs(archivePath: string, selection: LogSelection, t: TFunction) {
  const devices = selectLogDevices(store.getState())
  const taken = new Set<string>()
  return LOG_TYPES.flatMap((type) =>
    Object.entries(selection)
      .filter(([, selected]) => selected[type])
      .map(([deviceId]) => {
        const found = devices.find(({ device }) => device.deviceId === deviceId)
        if (found?.available[type]) {
          const path = keepApart(deviceLogPath(archivePath, found.device.productName, type), taken)
          return fetchDeviceLog(found.device, type, path, t)
        }
        log.warn(`Device not found with ID: ${deviceId}`)
        return undefined
      }),
  )
}

async function packLogs(archivePath: string, withAppLogs: boolean, selection: LogSelection, t: TFunction): Promise<void> {
  try {
    // What the diagnostic finds out stands in the logs.
    const diagnostic = runCloudDiagnostic()
    const [deviceLogs] = await Promise.all([Promise.all(fetchDeviceLogs(archivePath, selection, t)), diagnostic])
    const written = deviceLogs.filter((path) => path !== undefined)
    const result = await desktopBridge.hostChannel.invoke('downloadAppLogs', archivePath, withAppLogs, written)
    if (result.success) {
      log.info(`All logs saved successfully to unified archive: ${result.filePath}`)
      postNotification(t('NOTIFICATIONS.LOGS_SUCCESS'), 'success')
      return
    }
    log.error(`Failed to create unified archive: ${result.message}`)
  } catch (error) {
    log.error('Error during unified log download process:', error)
  }
  postNotification(t('NOTIFICATIONS.LOGS_FAILED'), 'error')
}

/** Goes on when its dialog is closed, so that a dialog opened meanwhile has to know of it. */
let running: Promise<void> | undefined

export const runningCollection = () => running

/** Puts the application's and the devices' logs into one archive, and tells the user how it went. */
export function collectLogs(...[archivePath, withAppLogs, selection, t]: Parameters<typeof packLogs>): void {
  running = packLogs(archivePath, withAppLogs, selection, t).finally(() => (running = undefined))
}
