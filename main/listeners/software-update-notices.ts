import { SoftwareUpdateStatuses } from '#shared/constants/updates'
import type { ListenerGroup, RegisterListener } from '#shared/listeners/registration'
import { log } from '#shared/log'
import { popNotification, postNotificationI18n, selectPermanentNotifications } from '#shared/notifications/toasts'
import { updateSoftwareUpdateExecutionStatus } from '#shared/slices/devices'

const ListenerName = 'Software Update Notification Listener'

const TEXTS: Partial<Record<string, string>> = {
  [SoftwareUpdateStatuses.Downloading]: 'NOTIFICATIONS.SOFTWARE_UPDATE.IN_PROGRESS',
  [SoftwareUpdateStatuses.Installing]: 'NOTIFICATIONS.SOFTWARE_UPDATE.INSTALLING',
  [SoftwareUpdateStatuses.Error]: 'NOTIFICATIONS.SOFTWARE_UPDATE.ERROR',
}

/** Shows how a software update goes in one permanent toast. An error stays until the user closes it or tries again. */
const showProgress: RegisterListener = (add) => {
  let shown: string | undefined
  return add({
    actionCreator: updateSoftwareUpdateExecutionStatus,
    effect: ({ type, payload: { status } }, { getState }) => {
      log.info(`[${ListenerName}] effect invoked, action type: ${type}, status: ${status} after ${shown}`)
      if (status === shown || (status && !(status in SoftwareUpdateStatuses))) return
      shown = status
      for (const { id, message } of selectPermanentNotifications(getState())) {
        if (Object.values(TEXTS).includes(message.text)) popNotification(id)
      }
      const text = status && TEXTS[status]
      if (text) postNotificationI18n(text, status === SoftwareUpdateStatuses.Error ? 'error' : 'neutral', undefined, true)
    },
  })
}

export const softwareUpdateNotificationsListener: ListenerGroup = { ListenerName, listeners: [showProgress] }
