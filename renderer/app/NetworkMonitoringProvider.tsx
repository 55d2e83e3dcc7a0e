import { useEffect } from 'react'
import { translate } from '#shared/i18n/i18n'
import { popNotification, postNotification } from '#shared/notifications/toasts'

/** Keeps an error toast up while the computer has no network. */
export function NetworkMonitoringProvider() {
  useEffect(() => {
    let toastId: string | undefined
    const show = () => {
      toastId ??= postNotification(translate('NOTIFICATIONS.NETWORK_ERROR'), 'error', true)
    }
    const hide = () => {
      if (toastId) popNotification(toastId)
      toastId = undefined
    }
    const events = { offline: show, online: hide, beforeunload: hide }
    for (const [name, listener] of Object.entries(events)) window.addEventListener(name, listener)
    return () => {
      for (const [name, listener] of Object.entries(events)) window.removeEventListener(name, listener)
    }
  }, [])
  return null
}
