import type { Content } from '../ocs/incoming'

/** The state keeps these records by device, so that they needn't name theirs. */
type OfDevice<Type extends 'DeviceDFUStatus' | 'DfuExecutionStatus'> = Omit<Content<Type>, 'deviceId'> & { deviceId?: string }

/** What the cloud offers for a device's firmware. */
export type DfuStatusRecord = OfDevice<'DeviceDFUStatus'>

/** How far a firmware update has come. */
export type DfuExecutionStatusRecord = OfDevice<'DfuExecutionStatus'>

/** How far the update of a program has come. */
export type SoftwareUpdateExecutionStatusRecord = Content<'SoftwareUpdateExecutionStatus'>

export interface AvailableSoftwareUpdateRecord extends Required<Content<'AvailableSoftwareUpdate'>> {
  /** Only for the application itself: the version that is installed. */
  currentVersion?: string
}
