import { dequal } from 'dequal/lite'
import type { DeviceSettingMeta, DeviceSettingRecord } from '../ocs/records'
import type {
  AvailableSoftwareUpdateRecord,
  DfuExecutionStatusRecord,
  DfuStatusRecord,
  SoftwareUpdateExecutionStatusRecord,
} from './device-records'

// The device service repeats itself. These functions tell whether an incoming record says something new. A repeated one
// isn't stored, so that no screen is drawn again for it.

type Fields<T> = readonly (keyof T)[]

/** Whether any of the fields differs. The device service means the same by null and a missing field. */
const differ = <T>(a: T, b: T, fields: Fields<T>): boolean => fields.some((field) => !dequal(a[field] ?? null, b[field] ?? null))

const sameMembers = (a: readonly string[] = [], b: readonly string[] = []): boolean =>
  a.length === b.length && a.every((status) => b.includes(status))

export const settingMetaChanged = (a?: DeviceSettingMeta | null, b?: DeviceSettingMeta | null): boolean => !dequal(a ?? null, b ?? null)

export const settingChanged = (stored: DeviceSettingRecord, incoming: DeviceSettingRecord): boolean =>
  differ(stored, incoming, [
    'value',
    'value_bool',
    'value_int',
    'value_string',
    'value_enum',
    'value_compound',
    'value_struct_array',
    'default_struct_array_value',
    'auto_mode',
    'meta',
  ])

export const dfuStatusChanged = (a: DfuStatusRecord, b: DfuStatusRecord): boolean =>
  a.releaseNoteUrl !== b.releaseNoteUrl || a.version !== b.version || !sameMembers(a.statuses, b.statuses)

export const dfuExecutionStatusChanged = (a: DfuExecutionStatusRecord, b: DfuExecutionStatusRecord): boolean =>
  differ(a, b, ['firmwareDownloadStatus', 'firmwareVersion', 'progress', 'status', 'firmwareSize', 'firmwareDownloadedSize'])

export const softwareUpdateExecutionStatusChanged = (
  a: Partial<SoftwareUpdateExecutionStatusRecord>,
  b: Partial<SoftwareUpdateExecutionStatusRecord>,
): boolean => differ(a, b, ['component', 'status', 'softwareUpdateErrorReason', 'softwareTotalSize', 'softwareDownloadedSize'])

export const availableSoftwareUpdateChanged = (
  a: Partial<AvailableSoftwareUpdateRecord>,
  b: Partial<AvailableSoftwareUpdateRecord>,
): boolean => a.component !== b.component || a.availableVersion !== b.availableVersion || !sameMembers(a.statuses, b.statuses)
