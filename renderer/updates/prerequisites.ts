import type { DFUErrorStatus } from '#shared/constants/updates'

/** Sections of the catalogue with texts that say what to do before an update, and with short labels for that. */
export const DFU_TRANSLATION_KEYS = {
  PREREQUISITES: 'DFU.PREREQUISITES',
  PREREQUISITE_LABELS: 'DFU.PREREQUISITE_LABELS',
} as const

/** What can keep a device from being updated. If several things do, the user is told the first in this order. */
export const PREREQUISITE_ERROR_PRIORITY: readonly DFUErrorStatus[] = [
  'SingleEarbudError',
  'EarbudsNotConnectedError',
  'BatteryLowError',
  'DeviceShouldBeConnectedOnlyViaUSBCable',
  'CallInProgressError',
  'CameraInUseError',
  'UpdateCaseViaUnified',
  'UpdateCaseViaUnifiedTooltip',
  'MultipleDevicesError',
  'DFUInProgress',
  'FirmwareUpdateInProgressError',
  'FirmwareVersionError',
  'DeviceOffline',
  'DeviceNotSupportedByAnyExecutor',
  'OperationCancelled',
  'DeviceIncorrectState',
  'Error',
]

type Statuses = readonly string[] | null | undefined

const keyOf = (statuses: Statuses, prefix: string): string | null => {
  const error = PREREQUISITE_ERROR_PRIORITY.find((name) => statuses?.includes(name))
  return error ? `${prefix}.${error}` : null
}

/** The text key of what the user must do before the device can be updated; the text may name the `deviceName`. */
export const getPrerequisiteError = (statuses: Statuses) => keyOf(statuses, DFU_TRANSLATION_KEYS.PREREQUISITES)
const getPrerequisiteErrorLabel = (statuses: Statuses) => keyOf(statuses, DFU_TRANSLATION_KEYS.PREREQUISITE_LABELS)

export function getPrerequisiteErrorInfo(statuses: Statuses): { label: string; message: string } | null {
  const label = getPrerequisiteErrorLabel(statuses)
  const message = getPrerequisiteError(statuses)
  return label && message ? { label, message } : null
}
