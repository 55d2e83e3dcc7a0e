import type { Content } from '../ocs/incoming'

/** The state keeps these records by device, so that they needn't name theirs. */
type OfDevice<Type extends 'DeviceDFUStatus' | 'DfuExecutionStatus'> = Omit<Content<Type>, 'deviceId'> & { deviceId?: string }

/** What the cloud offers for a device's firmware. */
export type DfuStatusRecord = OfDevice<'DeviceDFUStatus'>

/** How far a firmware update has come. */
export interface DfuExecutionStatusRecord extends OfDevice<'DfuExecutionStatus'> {
  /** What the user was offered when it began. The service takes the offer back while the device restarts. */
  offer?: DfuStatusRecord
}

/** How the last firmware update of a device ended. */
export interface UpdateOutcome extends Pick<DfuExecutionStatusRecord, 'dfuRequestId' | 'status' | 'errorCode'> {
  /** The device may be gone, or have another name, when the user reads this. */
  productName: string
  /** The user has closed the notice. */
  isClosed?: boolean
}

/** How far the update of a program has come. */
export type SoftwareUpdateExecutionStatusRecord = Content<'SoftwareUpdateExecutionStatus'>

export interface AvailableSoftwareUpdateRecord extends Required<Content<'AvailableSoftwareUpdate'>> {
  /** Only for the application itself: the version that is installed. */
  currentVersion?: string
}
