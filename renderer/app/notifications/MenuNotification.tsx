import { useTranslation } from 'react-i18next'
import { type ToastNotificationType, ToastNotificationTypes } from '#shared/slices/notifications'
import { classes } from '../../components/classes'
import { SvgCircleCheck, SvgClose, SvgTriangleWarning } from '../../components/Icons/Icons'
import { keyWrapOnClickSimple } from '../../components/keyWrapOnClickSimple'
import styles from './MenuNotification.module.css'

const { SUCCESS, ERROR, WARNING } = ToastNotificationTypes
const looks: Partial<Record<ToastNotificationType, { look: string; Icon: typeof SvgCircleCheck }>> = {
  [SUCCESS]: { look: styles.success!, Icon: SvgCircleCheck },
  [ERROR]: { look: styles.warning!, Icon: SvgTriangleWarning },
  [WARNING]: { look: styles.warning!, Icon: SvgTriangleWarning },
}

interface MenuNotificationProps {
  messageText: string
  type: ToastNotificationType
  /** Closes the row. */
  onClick?: () => void
}

export function MenuNotification({ messageText, type, onClick }: MenuNotificationProps) {
  const { t } = useTranslation()
  const { look, Icon } = looks[type] ?? {}
  return (
    <div
      className={classes(styles.alert, look)}
      role={onClick ? 'button' : 'note'}
      tabIndex={0}
      aria-label={onClick ? `${messageText}. ${t('BUTTONS.CLOSE')}` : `${messageText}. `}
      onClick={onClick}
      // Keeps the space key from scrolling the list. The row closes when the key is released.
      onKeyDown={(event) => onClick && event.key === ' ' && event.preventDefault()}
      onKeyUp={keyWrapOnClickSimple(onClick)}
    >
      {Icon && <Icon />}
      <span>{messageText}</span>
      {onClick && <SvgClose size={16} />}
    </div>
  )
}
