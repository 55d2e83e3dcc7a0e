import { DfuExecutionStatuses } from '#shared/constants/updates'
import type { ListenerGroup, RegisterListener } from '#shared/listeners/registration'
import { log } from '#shared/log'
import { postNotificationI18n } from '#shared/notifications/toasts'
import { type DfuExecutionStatusRecord, updateDfuExecutionStatus } from '#shared/slices/devices'

const ListenerName = 'DFU Notification Listener'

/** The device service's code for firmware that is already the latest. */
const UP_TO_DATE_CODE = 402

function postOutcome({ status, errorCode }: DfuExecutionStatusRecord, productName: string): void {
  if (status === DfuExecutionStatuses.Succeeded) {
    log.info(`[${ListenerName}] posting Succeeded notification for ${productName}`)
    postNotificationI18n('DFU.UPDATE_COMPLETE', 'success', { productName })
  } else if (status === DfuExecutionStatuses.NotNeeded || errorCode === UP_TO_DATE_CODE) {
    postNotificationI18n('DFU.SOFTWARE_IS_UP_TO_DATE_DESCRIPTION', 'success')
  } else if (status.includes(DfuExecutionStatuses.Failed)) {
    postNotificationI18n('DFU.UPDATE_FAILED', 'error', { productName, reason: errorCode ?? '' })
  }
}

const notifyOfOutcome: RegisterListener = (add) => {
  /** By device: the update and the status that the user last heard of. The service repeats itself. */
  const lastNotified = new Map<string, Pick<DfuExecutionStatusRecord, 'dfuRequestId' | 'status'>>()
  return add({
    actionCreator: updateDfuExecutionStatus,
    effect: ({ payload: { deviceId, status: record } }, { getState }) => {
      const { status, dfuRequestId } = record
      if (status === DfuExecutionStatuses.PreparingDevice) lastNotified.delete(deviceId)
      const last = lastNotified.get(deviceId)
      log.info(`[${ListenerName}] Device ${deviceId}, request ${dfuRequestId}, status ${status}, last notified:`, last)
      if (!status || (last && last.dfuRequestId === dfuRequestId && last.status === status)) return
      lastNotified.set(deviceId, { dfuRequestId, status })
      const device = getState().devicesReducer.devices.find((known) => known.deviceId === deviceId)
      postOutcome(record, device?.productName || deviceId)
    },
  })
}

export const dfuExecutionListener: ListenerGroup = { ListenerName, listeners: [notifyOfOutcome] }
