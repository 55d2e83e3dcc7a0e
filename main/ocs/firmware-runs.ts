import { DfuExecutionStatuses, SoftwareUpdateStatuses } from '#shared/constants/updates'
import { log } from '#shared/log'
import { removeDevice, updateDfuExecutionStatus, updateSoftwareUpdateExecutionStatus } from '#shared/slices/devices'
import type { AppStore } from '#shared/store/store'

/** How long a device may take to restart, and the service to say again what it is doing. */
const PATIENCE_MS = 30_000
const RUNNING: unknown[] = [DfuExecutionStatuses.Scheduled, DfuExecutionStatuses.PreparingDevice, DfuExecutionStatuses.Executing]
/** Not "Installing": the service restarts when it installs Quorra, and Quorra after it. */
const FETCHING: unknown[] = [SoftwareUpdateStatuses.Pending, SoftwareUpdateStatuses.Downloading]

/** Updates of devices, and Quorra's own, whose device or service goes away in the middle. */
export class FirmwareRuns {
  private readonly reportedAt = new Map<string, number>()
  private registeredAt = 0

  constructor(
    private readonly store: AppStore,
    private readonly later: (ms: number, action: () => void) => void,
  ) {}

  /** By the device's id or, for programs, their component. */
  reported(id: string): void {
    this.reportedAt.set(id, Date.now())
  }

  /** A device restarts at the end of its update: is this one away for that reason? */
  isRestarting(deviceId: string): boolean {
    return this.isRunning(deviceId) || this.reportedSince(deviceId, Date.now() - PATIENCE_MS)
  }

  /** Removes a device that stays away after its update. */
  removeUnlessBack(deviceId: string): void {
    this.later(PATIENCE_MS, () => {
      const device = this.store.getState().devicesReducer.devices.find((device) => device.deviceId === deviceId)
      if (!device || device.attached) return
      if (this.isRestarting(deviceId)) this.removeUnlessBack(deviceId)
      else this.store.dispatch(removeDevice(deviceId))
    })
  }

  /** A service that restarted may never tell how its updates ended, and their devices would stay blocked. */
  cancelForgotten(): void {
    const registeredAt = (this.registeredAt = Date.now())
    this.later(PATIENCE_MS, () => {
      // The service went away again, and has its time anew when it returns.
      if (registeredAt !== this.registeredAt) return
      const { deviceDfuExecutionStatus, softwareUpdateExecutionStatus } = this.store.getState().devicesReducer
      const { component = '', status } = softwareUpdateExecutionStatus
      if (FETCHING.includes(status) && !this.reportedSince(component, registeredAt)) {
        log.warn(`[OCSWrapper] The update of ${component} was never reported again`)
        this.store.dispatch(updateSoftwareUpdateExecutionStatus({}))
      }
      for (const [deviceId, status] of Object.entries(deviceDfuExecutionStatus)) {
        if (!this.isRunning(deviceId) || this.reportedSince(deviceId, registeredAt)) continue
        log.warn(`[OCSWrapper] The firmware update of device ${deviceId} was never reported again`)
        this.store.dispatch(updateDfuExecutionStatus({ deviceId, status: { ...status, status: DfuExecutionStatuses.Canceled } }))
      }
    })
  }

  private reportedSince(id: string, time: number): boolean {
    return (this.reportedAt.get(id) ?? -1) >= time
  }

  private isRunning(deviceId: string): boolean {
    return RUNNING.includes(this.store.getState().devicesReducer.deviceDfuExecutionStatus[deviceId]?.status)
  }
}
