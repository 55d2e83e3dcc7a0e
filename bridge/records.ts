// Records that cross between the halves.
import type { DEVICE_SETTING_CORE_DUMP_LOG, DEVICE_SETTING_SYSTEM_LOG } from '#shared/constants/device-settings'

export type { EnvironmentConfig } from '#shared/slices/cloudEnvironment'

export type RouteParams = Record<string, string | number | boolean>

export interface NavigationRequest {
  /** A route of the page, such as "/main/dashboard". */
  route: string
  params: RouteParams
}

export interface TitleBarColors {
  color?: string
  symbolColor?: string
  dimmed?: boolean
  highContrastActive?: boolean
}

export interface PageErrorReport {
  title: string
  message: string
  stack?: string
}

export interface DevtoolsSettings {
  suppressMainProcess: boolean
  suppressRenderer: boolean
}

/** Asks a device for a log, by the setting that has the device write it. */
export interface DeviceLogRequest {
  deviceId: string
  setting: typeof DEVICE_SETTING_SYSTEM_LOG | typeof DEVICE_SETTING_CORE_DUMP_LOG
}

/** A message of the device service that answers a request of the page. */
export interface OcsReply {
  type: string
  [field: string]: unknown
}

interface DialogOptions {
  title?: string
  defaultPath?: string
  buttonLabel?: string
  filters?: { name: string; extensions: string[] }[]
}

export interface SaveDialogOptions extends DialogOptions {
  properties?: ('showHiddenFiles' | 'createDirectory' | 'showOverwriteConfirmation')[]
}

export interface OpenDialogOptions extends DialogOptions {
  properties?: ('openFile' | 'openDirectory' | 'multiSelections' | 'showHiddenFiles')[]
}
