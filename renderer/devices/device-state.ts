import type { DeviceRecord, DfuExecutionStatusRecord } from '#shared/slices/devices'
import { isDfuInProgress } from '../updates/status'

const DFU_STATES = ['DfuMode', 'RestartingDfuMode', 'StuckDfuMode', 'PreparingForDFU']

const isDeviceInDfuState = ({ state }: DeviceRecord): boolean => DFU_STATES.includes(state)

/** Whether the device is updating its firmware, or is still in update mode. */
export const isDeviceInDfu = (device: DeviceRecord, execution: DfuExecutionStatusRecord | undefined): boolean =>
  isDeviceInDfuState(device) || isDfuInProgress(execution)

/** Whether the device can be reached now. */
export const isDeviceConnected = ({ attached, state }: DeviceRecord): boolean => attached && state !== 'Offline'
