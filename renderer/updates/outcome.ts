import { DfuExecutionStatuses } from '#shared/constants/updates'
import type { UpdateOutcome } from '#shared/slices/devices'
import type { ToastNotificationType } from '#shared/slices/notifications'

/** The device service's code for firmware that is already the latest. */
const UP_TO_DATE_CODE = 402

interface Told {
  type: ToastNotificationType
  textKey: string
  options?: Record<string, unknown>
  /** Stays in the notification centre until the user closes it. */
  isListed: boolean
}

/** The message about an update that has ended; none for a cancelled one. */
export function tellOutcome({ status, errorCode, productName }: UpdateOutcome): Told | undefined {
  if (status === DfuExecutionStatuses.Succeeded) {
    return { type: 'success', textKey: 'DFU.UPDATE_COMPLETE', options: { productName }, isListed: true }
  }
  if (status === DfuExecutionStatuses.NotNeeded || errorCode === UP_TO_DATE_CODE) {
    return { type: 'success', textKey: 'DFU.SOFTWARE_IS_UP_TO_DATE_DESCRIPTION', isListed: false }
  }
  if (!status.includes(DfuExecutionStatuses.Failed)) return undefined
  return { type: 'error', textKey: 'DFU.UPDATE_FAILED', options: { productName, reason: errorCode ?? '' }, isListed: true }
}
