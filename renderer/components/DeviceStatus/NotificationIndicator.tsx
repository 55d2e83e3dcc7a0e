import { useTranslation } from 'react-i18next'
import type { DeviceRecord } from '#shared/slices/devices'
import { selectIsUpdateOffered } from '#shared/updates/offers'
import { useAppSelector } from '../../state'
import styles from './DeviceStatus.module.css'

/** Says that new firmware waits for the user. */
export function NotificationIndicator({ device }: { device: DeviceRecord }) {
  const { t } = useTranslation()
  const isUpdateOffered = useAppSelector((state) => selectIsUpdateOffered(state, device.deviceId))
  if (!isUpdateOffered) return null
  return (
    <span role="status" aria-label={`1 ${t('DETAIL.OVERVIEW.NOTIFICATION_AVAILABLE')}`} className={styles.notification}>
      <span aria-hidden>1</span>
    </span>
  )
}
