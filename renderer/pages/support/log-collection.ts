import { createSelector } from '@reduxjs/toolkit'
import type { TFunction } from 'i18next'
import type { DeviceLogFile } from '#bridge/contract'
import { DEVICE_SETTING_CORE_DUMP_LOG, DEVICE_SETTING_SYSTEM_LOG } from '#shared/constants/device-settings'
import { log } from '#shared/log'
import { postNotification } from '#shared/notifications/toasts'
import type { DeviceRecord } from '#shared/slices/devices'
import { type RootState, store } from '#shared/store/store'
import { desktopBridge } from '../../bridge'
import { runCloudDiagnostic, writeDeviceLog } from '../../ocs/requests'

/** 0 for logs, 1 for crash reports; the tables and pairs below go by it. */
export type LogType = 0 | 1
export const LOG_TYPES = [0, 1] as const

const LogTypeSettings = [DEVICE_SETTING_SYSTEM_LOG, DEVICE_SETTING_CORE_DUMP_LOG] as const
const LogTypeSuffix = ['logs', 'dumps'] as const
export const LogTypeLabels = ['DEVICE_INFO_LOGS.SAVE_LOGS', 'DEVICE_INFO_LOGS.SAVE_CRASH_REPORTS'] as const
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

/** Whether a device that is there has been chosen. */
export const isAnyChosen = (devices: readonly LogDevice[], selection: LogSelection): boolean =>
  devices.some(({ device, available }) => LOG_TYPES.some((type) => available[type] && selection[device.deviceId]?.[type]))

/** Characters that separate folders, or that some system takes in no file name. */
const NOT_IN_FILE_NAMES = /[\s<>:"/\\|?*\u0000-\u001F]+/g

/** A device writes beside the archive, under a name that no file of the user's can have. */
export function deviceLogFile(archivePath: string, productName: string, type: LogType): DeviceLogFile {
  const name = `${productName.toLowerCase().replaceAll(NOT_IN_FILE_NAMES, '-')}-${LogTypeSuffix[type]}.gz`
  const separator = archivePath.includes('\\') ? '\\' : '/'
  const folder = archivePath.slice(0, archivePath.lastIndexOf(separator) + 1)
  return { name, path: `${folder}${crypto.randomUUID()}-${name}` }
}

/** Devices of one name have logs of one name. */
function keepApart(name: string, taken: Set<string>): string {
  let free = name
  for (let number = 2; taken.has(free); number++) free = name.replace(/\.gz$/, `-${number}.gz`)
  taken.add(free)
  return free
}

const isServiceThere = () => store.getState().serviceStatusReducer.ocsRegistered

/** What the device service answers, or nothing without the service: nobody waits for an answer that can't come. */
async function ask<Answer>(request: () => Promise<Answer>): Promise<Answer | undefined> {
  if (!isServiceThere()) return undefined
  let unsubscribe = () => {}
  const end = new Promise<undefined>((resolve) => {
    unsubscribe = store.subscribe(() => !isServiceThere() && resolve(undefined))
  })
  return Promise.race([request(), end]).finally(unsubscribe)
}

/** Lets a device write a log, and tells the user where it doesn't. */
async function fetchDeviceLog({ deviceId, productName }: DeviceRecord, type: LogType, file: DeviceLogFile, t: TFunction) {
  const name = LogTypeSettings[type]
  try {
    const result = await ask(() => writeDeviceLog(deviceId, name, file.path))
    log.info(`setDeviceSetting result for ${name} on ${productName}:`, result)
    if (result?.status) return file
    log.error(`Failed to download logs from device ${deviceId}, error: ${result?.errorDesc ?? 'The device service is gone'}`)
  } catch (error) {
    log.error(`Failed to generate device logs for ${productName}:`, error)
  }
  postNotification(`${productName} - ${t(LogTypeErrors[type])}`, 'error')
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
          const { name, path } = deviceLogFile(archivePath, found.device.productName, type)
          return fetchDeviceLog(found.device, type, { name: keepApart(name, taken), path }, t)
        }
        log.warn(`Device not found with ID: ${deviceId}`)
        return undefined
      }),
  )
}

async function packLogs(archivePath: string, withAppLogs: boolean, selection: LogSelection, t: TFunction): Promise<void> {
  try {
    // What the diagnostic finds out stands in the logs.
    const diagnostic = ask(runCloudDiagnostic)
    const [deviceLogs] = await Promise.all([Promise.all(fetchDeviceLogs(archivePath, selection, t)), diagnostic])
    const written = deviceLogs.filter((file) => file !== undefined)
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
