import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { type InAppNotification, ToastNotificationTypes } from '#shared/slices/notifications'
import { useAppSelector } from '../../state'
import { MenuNotification } from './MenuNotification'

/** The toasts that stay listed after they have faded. */
const DFU_NOTIFICATION_MESSAGES = ['DFU.UPDATE_COMPLETE', 'DFU.UPDATE_FAILED']

interface NotificationMenuAlertsProps {
  appOutOfDate: boolean
  setHasMenuNotifications: (hasAlerts: boolean) => void
}

export function NotificationMenuAlerts({ appOutOfDate, setHasMenuNotifications }: NotificationMenuAlertsProps) {
  const { t } = useTranslation()
  const queue = useAppSelector((state) => state.notificationsSliceReducer.notifications)
  const [captured, setCaptured] = useState<Record<string, InAppNotification>>({})
  // Closed here while its toast is still waiting in the queue.
  const [dismissed, setDismissed] = useState<ReadonlySet<string>>(new Set())

  useEffect(() => {
    const results = queue.filter(({ id, message }) => DFU_NOTIFICATION_MESSAGES.includes(message.text) && !dismissed.has(id))
    if (results.length === 0) return
    setCaptured((before) => ({ ...before, ...Object.fromEntries(results.map((toast) => [toast.id, toast])) }))
  }, [queue, dismissed])

  useEffect(() => {
    setDismissed((before) => new Set(queue.map(({ id }) => id).filter((id) => before.has(id))))
  }, [queue])

  const hasAlerts = appOutOfDate || Object.keys(captured).length > 0
  useEffect(() => setHasMenuNotifications(hasAlerts), [hasAlerts, setHasMenuNotifications])

  const dismiss = (id: string) => {
    if (queue.some((toast) => toast.id === id)) setDismissed(new Set([...dismissed, id]))
    setCaptured(({ [id]: _closed, ...others }) => others)
  }

  return (
    <>
      {Object.values(captured).map(({ id, type, message }) => (
        <MenuNotification
          key={id}
          type={type}
          messageText={message.mode === 'plain' ? message.text : t(message.text, { ...message.translationOptions })}
          onClick={() => dismiss(id)}
        />
      ))}
      {appOutOfDate && <MenuNotification type={ToastNotificationTypes.ERROR} messageText={t('NOTIFICATIONS.LIMITED_DEVICE_SUPPORT')} />}
    </>
  )
}
