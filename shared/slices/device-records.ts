import type { Content } from '../ocs/incoming'

/** A message of the device service as the state keeps it: by device id, which the record itself may then lack. */
type OfDevice<Type extends 'DeviceDFUStatus' | 'DfuExecutionStatus'> = Omit<Content<Type>, 'deviceId'> & { deviceId?: string }

/** What the cloud offers for a device's firmware. */
export type DfuStatusRecord = OfDevice<'DeviceDFUStatus'>

/** How far a firmware update has come. */
export interface DfuExecutionStatusRecord extends OfDevice<'DfuExecutionStatus'> {
  /** The offer that the update began with. Kept here, as the service withdraws it while the device restarts. */
  offer?: DfuStatusRecord
}

/** How the last firmware update of a device ended. */
export interface UpdateOutcome extends Pick<DfuExecutionStatusRecord, 'dfuRequestId' | 'status' | 'errorCode'> {
  /** The device's name at the end of the update. The device may be gone or renamed when the user reads this. */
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
