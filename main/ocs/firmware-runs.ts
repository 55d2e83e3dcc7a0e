import { DfuExecutionStatuses, isUpdateRunning, SoftwareUpdateStatuses } from '#shared/constants/updates'
import { log } from '#shared/log'
import { removeDevice, updateDfuExecutionStatus, updateSoftwareUpdateExecutionStatus } from '#shared/slices/devices'
import type { AppStore } from '#shared/store/store'

/** How long a device may take to restart, and the service to say again what it is doing. */
const PATIENCE_MS = 30_000
/** After this long without a word of its update, a device is no longer kept from its user. Some restart for minutes. */
const SILENCE_MS = 600_000
/** Not "Installing": the service restarts when it installs Quorra, and Quorra after it. */
const FETCHING: unknown[] = [SoftwareUpdateStatuses.Pending, SoftwareUpdateStatuses.Downloading]

/** Updates of devices, and Quorra's own, whose device or service goes away in the middle. */
export class FirmwareRuns {
  private readonly reportedAt = new Map<string, number>()
  private readonly watched = new Set<string>()
  private registeredAt = 0

  constructor(
    private readonly store: AppStore,
    private readonly later: (ms: number, action: () => void) => void,
  ) {}

  /** By the device's id or, for programs, their component. */
  reported(id: string): void {
    this.reportedAt.set(id, Date.now())
    if (this.isRunning(id)) this.watch(id, SILENCE_MS)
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
      for (const deviceId of Object.keys(deviceDfuExecutionStatus)) {
        if (!this.reportedSince(deviceId, registeredAt)) this.cancel(deviceId)
      }
    })
  }

  /** A device may be pulled out in the middle, and the service forget to tell. */
  private watch(deviceId: string, ms: number): void {
    if (this.watched.has(deviceId)) return
    this.watched.add(deviceId)
    const due = Date.now() + ms
    this.later(ms, () => {
      this.watched.delete(deviceId)
      // The computer has slept, and the service with it.
      if (Date.now() > due + PATIENCE_MS) return this.reported(deviceId)
      const silentFor = Date.now() - (this.reportedAt.get(deviceId) ?? 0)
      if (silentFor >= SILENCE_MS) this.cancel(deviceId)
      else if (this.isRunning(deviceId)) this.watch(deviceId, SILENCE_MS - silentFor)
    })
  }

  private cancel(deviceId: string): void {
    const status = this.store.getState().devicesReducer.deviceDfuExecutionStatus[deviceId]
    if (!status || !isUpdateRunning(status.status)) return
    log.warn(`[OCSWrapper] The firmware update of device ${deviceId} was never reported again`)
    this.store.dispatch(updateDfuExecutionStatus({ deviceId, status: { ...status, status: DfuExecutionStatuses.Canceled } }))
  }

  private reportedSince(id: string, time: number): boolean {
    return (this.reportedAt.get(id) ?? -1) >= time
  }

  private isRunning(deviceId: string): boolean {
    return isUpdateRunning(this.store.getState().devicesReducer.deviceDfuExecutionStatus[deviceId]?.status)
  }
}
