import { selectActiveNotification, selectPermanentNotifications } from '#shared/notifications/toasts'
import { useAppSelector } from '../../state'
import { ToastNotification } from './ToastNotification'
import styles from './ToastNotificationArea.module.css'

/** Toasts that pass lie over the window's top edge for a moment; those that stay move the page down. */
export function ToastNotificationArea() {
  const active = useAppSelector(selectActiveNotification)
  const permanent = useAppSelector(selectPermanentNotifications)
  return (
    // The marks keep the toasts alive for assistive technology while a dialog is open.
    <>
      {permanent.length > 0 && (
        <div className={styles.row} data-react-aria-top-layer>
          {permanent.map((notification) => (
            <ToastNotification key={notification.id} notification={notification} isPermanent />
          ))}
        </div>
      )}
      {active && (
        <div className={styles.passing} data-react-aria-top-layer>
          <ToastNotification key={active.id} notification={active} />
        </div>
      )}
    </>
  )
}
