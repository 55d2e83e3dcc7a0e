import { selectActiveNotification, selectPermanentNotifications } from '#shared/notifications/toasts'
import { useAppSelector } from '../../state'
import { ToastNotification } from './ToastNotification'
import styles from './ToastNotificationArea.module.css'

export function ToastNotificationArea() {
  const active = useAppSelector(selectActiveNotification)
  const permanent = useAppSelector(selectPermanentNotifications)
  if (!active && permanent.length === 0) return null
  return (
    // The mark keeps the toasts alive for assistive technology while a dialog is open.
    <div className={styles.area} data-react-aria-top-layer>
      {permanent.map((notification) => (
        <ToastNotification key={notification.id} notification={notification} isPermanent />
      ))}
      {active && <ToastNotification key={active.id} notification={active} />}
    </div>
  )
}
