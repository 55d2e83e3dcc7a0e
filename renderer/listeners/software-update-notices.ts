import { SoftwareUpdateStatuses } from '#shared/constants/updates'
import type { ListenerGroup, RegisterListener } from '#shared/listeners/registration'
import { log } from '#shared/log'
import { popNotification, postNotificationI18n } from '#shared/notifications/toasts'
import { updateSoftwareUpdateExecutionStatus } from '#shared/slices/devices'

const ListenerName = 'Software Update Notification Listener'

const TEXTS: Partial<Record<string, string>> = {
  [SoftwareUpdateStatuses.Downloading]: 'NOTIFICATIONS.SOFTWARE_UPDATE.IN_PROGRESS',
  [SoftwareUpdateStatuses.Installing]: 'NOTIFICATIONS.SOFTWARE_UPDATE.INSTALLING',
  [SoftwareUpdateStatuses.Error]: 'NOTIFICATIONS.SOFTWARE_UPDATE.ERROR',
}

/** One permanent toast follows the update; an error stays until the user closes it. */
const showProgress: RegisterListener = (add) => {
  let active: { id: string; status: string } | undefined
  return add({
    actionCreator: updateSoftwareUpdateExecutionStatus,
    effect: ({ payload: { status } }) => {
      log.info(`[${ListenerName}] Status ${status}, active notification:`, active)
      const text = status && TEXTS[status]
      if ((status && !text) || status === active?.status) return
      if (active) popNotification(active.id)
      active = undefined
      if (!text) return
      const isError = status === SoftwareUpdateStatuses.Error
      const id = postNotificationI18n(text, isError ? 'error' : 'neutral', undefined, true)
      active = isError ? undefined : { id, status }
    },
  })
}

export const softwareUpdateNotificationsListener: ListenerGroup = { ListenerName, listeners: [showProgress] }
