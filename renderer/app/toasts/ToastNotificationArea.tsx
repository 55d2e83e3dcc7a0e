import { selectActiveNotification, selectPermanentNotifications } from '#shared/notifications/toasts'
import { useAppSelector } from '../../state'
import { ToastNotification } from './ToastNotification'
import styles from './ToastNotificationArea.module.css'

// The marks keep toasts alive for assistive technology while a dialog is open.

/** Lies over the window's top edge for a moment. */
export function PassingToast() {
  const active = useAppSelector(selectActiveNotification)
  return (
    active && (
      <div className={styles.passing} data-react-aria-top-layer>
        <ToastNotification key={active.id} notification={active} />
      </div>
    )
  )
}

/** Toasts that stay move the page down. */
export function ToastNotificationArea() {
  const permanent = useAppSelector(selectPermanentNotifications)
  return (
    <>
      {permanent.length > 0 && (
        <div className={styles.row} data-react-aria-top-layer>
          {permanent.map((notification) => (
            <ToastNotification key={notification.id} notification={notification} isPermanent />
          ))}
        </div>
      )}
      <PassingToast />
    </>
  )
}
