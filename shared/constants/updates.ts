/** What the device service says of an offered update. */
export const DFUCloudStatus = {
  AvailableFirmwareVersionLower: 'AvailableFirmwareVersionLower',
  AvailableFirmwareVersionEqual: 'AvailableFirmwareVersionEqual',
  AvailableFirmwareVersionHigher: 'AvailableFirmwareVersionHigher',
  FirmwareArchiveNotFoundError: 'FirmwareArchiveNotFoundError',
  PolicyFirmwareRequirement: 'PolicyFirmwareRequirement',
  LocalProductCatalogSource: 'LocalProductCatalogSource',
  CanPostpone: 'CanPostpone',
} as const
export type DFUCloudStatus = keyof typeof DFUCloudStatus

/** What keeps a device from being updated now. */
export const DFUErrorStatus = {
  DeviceOffline: 'DeviceOffline',
  DeviceIncorrectState: 'DeviceIncorrectState',
  DFUInProgress: 'DFUInProgress',
  BatteryLowError: 'BatteryLowError',
  DeviceNotSupportedByAnyExecutor: 'DeviceNotSupportedByAnyExecutor',
  FirmwareUpdateInProgressError: 'FirmwareUpdateInProgressError',
  CallInProgressError: 'CallInProgressError',
  CameraInUseError: 'CameraInUseError',
  OperationCancelled: 'OperationCancelled',
  SingleEarbudError: 'SingleEarbudError',
  EarbudsNotConnectedError: 'EarbudsNotConnectedError',
  UpdateCaseViaUnified: 'UpdateCaseViaUnified',
  UpdateCaseViaUnifiedTooltip: 'UpdateCaseViaUnifiedTooltip',
  FirmwareVersionError: 'FirmwareVersionError',
  MultipleDevicesError: 'MultipleDevicesError',
  DeviceShouldBeConnectedOnlyViaUSBCable: 'DeviceShouldBeConnectedOnlyViaUSBCable',
  Error: 'Error',
} as const
export type DFUErrorStatus = keyof typeof DFUErrorStatus

/** Kinds of firmware update, numbered as the device service numbers them. */
export const DfuExecutionType = {
  SelectedFirmware: 0,
  NewestAvailableFirmware: 1,
  CustomFirmwareFile: 2,
} as const
export type DfuExecutionType = (typeof DfuExecutionType)[keyof typeof DfuExecutionType]

export const DfuExecutionStatuses = {
  NotNeeded: 'NotNeeded',
  Scheduled: 'Scheduled',
  PreparingDevice: 'PreparingDevice',
  Executing: 'Executing',
  Succeeded: 'Succeeded',
  Failed: 'Failed',
  Canceled: 'Canceled',
  FirmwareMissingLanguage: 'FirmwareMissingLanguage',
} as const
export type DfuExecutionStatuses = keyof typeof DfuExecutionStatuses

const RUNNING: readonly (string | undefined)[] = ['Scheduled', 'PreparingDevice', 'Executing'] satisfies DfuExecutionStatuses[]

/** Whether the service has yet to say how the firmware update ends. */
export const isUpdateRunning = (status: string | undefined): boolean => RUNNING.includes(status)

export const SoftwareUpdateStatuses = {
  Pending: 'Pending',
  Downloading: 'Downloading',
  Installing: 'Installing',
  Error: 'Error',
} as const
export type SoftwareUpdateStatuses = keyof typeof SoftwareUpdateStatuses

/** The name by which the device service knows the application when it looks for updates, on every platform. */
export const APP_PID = 'orvel-desktop-windows'
export const APP_PID_PREFIX = 'orvel-desktop-'
