import type { DfuExecutionStatusRecord } from '#shared/slices/devices'
import type { RootState } from '#shared/store/store'
import { aboutDevice, type NotificationKind } from '../about-device'
import { DeviceNotifier } from './device-notifier'

type Executions = Record<string, DfuExecutionStatusRecord>

const NOTICES: Partial<Record<string, NotificationKind>> = {
  Scheduled: 'DFU_IN_PROGRESS',
  Failed: 'DFU_FAILED',
  Succeeded: 'DFU_SUCCESS',
}

/** Tells the user when a device's firmware update begins, and how it ends. */
export class DeviceDfuExecutionNotifier extends DeviceNotifier<Executions> {
  protected getDeviceInputState(state: RootState): Executions {
    return state.devicesReducer.deviceDfuExecutionStatus
  }

  protected getNotifierState(executions: Executions): Executions {
    return executions
  }

  protected updateNotifications(executions: Executions): void {
    for (const [deviceId, { status, firmwareDownloadStatus }] of Object.entries(executions)) {
      const before = this.cachedState?.[deviceId]
      const downloadFailed = firmwareDownloadStatus === 'Failed' && before?.firmwareDownloadStatus !== 'Failed'
      const notice = (status !== before?.status && NOTICES[status]) || (downloadFailed && 'DFU_FAILED')
      if (notice) this.pendingNotifications.push(aboutDevice(notice, this.getProductName(deviceId)))
    }
  }
}
