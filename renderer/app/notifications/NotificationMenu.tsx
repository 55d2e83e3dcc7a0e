import { type KeyboardEvent, type SyntheticEvent, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { shallowEqual } from 'react-redux'
import { SupportDataState } from '#shared/constants/support-state'
import { selectPendingInvitations } from '#shared/store/selectors'
import { useFocusWithin } from '../../components/focus'
import { Illustration } from '../../components/Illustration/Illustration'
import { QRNotificationEntry } from '../../components/MobileAppQr/QRNotificationEntry'
import { useQrNotificationVisible } from '../../components/MobileAppQr/useQrNotificationVisible'
import { useAppSelector } from '../../state'
import { ApplicationDfuEntry } from './ApplicationDfuEntry'
import { DeviceDfuEntry } from './DeviceDfuEntry'
import { NotificationMenuAlerts, selectHasListedOutcome } from './NotificationMenuAlerts'
import { selectListedDevices, selectOfferedAppUpdate } from './offered-updates'
import { TenantInviteEntry } from './TenantInviteEntry'
import styles from './NotificationMenu.module.css'

interface NotificationMenuProps {
  /** Is told whether anything is listed. */
  setHasNotifications: (hasNotifications: boolean) => void
}

const keepInside = (event: SyntheticEvent) => event.stopPropagation()
const keepActivationInside = (event: KeyboardEvent) => {
  if (event.key === 'Enter' || event.key === ' ') event.stopPropagation()
}

export function NotificationMenu({ setHasNotifications }: NotificationMenuProps) {
  const { t } = useTranslation()
  const appUpdate = useAppSelector(selectOfferedAppUpdate)
  const updatableDevices = useAppSelector(selectListedDevices, shallowEqual)
  const invitations = useAppSelector(selectPendingInvitations)
  const isRegistered = useAppSelector((state) => state.serviceStatusReducer.ocsRegistered)
  const isSupportLimited = useAppSelector((state) =>
    state.devicesReducer.devices.some(
      ({ attached, supportData }) => attached && supportData?.state === SupportDataState.RELEASED_UPDATE_REQUIRED,
    ),
  )
  const isQrVisible = useQrNotificationVisible()
  const hasOutcomes = useAppSelector(selectHasListedOutcome)
  const menu = useRef<HTMLDivElement>(null)
  // Keeps the focus in the menu when the entry that had it disappears.
  useFocusWithin(menu)

  const shownInvitations = isRegistered ? invitations : []
  const hasNotifications = updatableDevices.length > 0 || hasOutcomes || appUpdate !== null || shownInvitations.length > 0 || isQrVisible
  useEffect(() => setHasNotifications(hasNotifications), [hasNotifications, setHasNotifications])

  return (
    <div
      ref={menu}
      className={styles.menu}
      role="dialog"
      aria-label={t('GENERAL.NOTIFICATIONS')}
      tabIndex={-1}
      onClick={keepInside}
      onKeyDown={keepActivationInside}
    >
      <h2>{t('GENERAL.NOTIFICATIONS')}</h2>
      <NotificationMenuAlerts appOutOfDate={appUpdate !== null && isSupportLimited} />
      {appUpdate && <ApplicationDfuEntry {...appUpdate} />}
      {updatableDevices.length > 0 && (
        <p className={styles.note} role="note" aria-live="polite">
          {t('DFU.NC_UPDATE_WARNING_1_')} <strong>{t('DFU.NC_UPDATE_WARNING_2')}</strong>
        </p>
      )}
      {updatableDevices.map((device) => (
        <DeviceDfuEntry key={device.deviceId} device={device} />
      ))}
      {shownInvitations.map(({ id, invitedByEmail, tenantName }) => (
        <TenantInviteEntry key={id} inviteId={id} invitedByEmail={invitedByEmail} tenantName={tenantName} />
      ))}
      <QRNotificationEntry />
      {!hasNotifications && (
        <div className={styles.empty}>
          <Illustration scene="calm" />
          <strong>{t('NOTIFICATION_CENTER.NO_NOTIFICATIONS')}</strong>
          <span>{t('NOTIFICATION_CENTER.NO_NOTIFICATIONS_DESCRIPTION_Part_1')}</span>
        </div>
      )}
    </div>
  )
}
