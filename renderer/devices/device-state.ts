import type { DeviceRecord, DfuExecutionStatusRecord } from '#shared/slices/devices'
import { getDfuPhase, isDfuInProgress } from '../updates/status'

const DFU_STATES = ['DfuMode', 'RestartingDfuMode', 'StuckDfuMode', 'PreparingForDFU']

const isDeviceInDfuState = ({ state }: DeviceRecord): boolean => DFU_STATES.includes(state)

/** Whether the device is updating its firmware, or is still in update mode. */
export const isDeviceInDfu = (device: DeviceRecord, execution: DfuExecutionStatusRecord | undefined): boolean =>
  isDeviceInDfuState(device) || isDfuInProgress(execution)

/** Whether the device can be reached now. */
export const isDeviceConnected = ({ attached, state }: DeviceRecord): boolean => attached && state !== 'Offline'

/**
 * Whether the device is away only until it has restarted with its new firmware. The update's progress says so, and "Not
 * Connected" beside that would look like a fault.
 */
export const isDeviceRestarting = (device: DeviceRecord, execution: DfuExecutionStatusRecord | undefined): boolean =>
  !isDeviceConnected(device) && getDfuPhase(execution) === 'rebooting'
