import { Play, Smartphone } from 'lucide-react'
import type { MouseEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { ORVEL_DOWNLOAD_URL } from '#shared/constants/links'
import { setQRCodeDownloadMobileAppDontShowAgain } from '#shared/slices/appSettings'
import { useAppDispatch } from '../../state'
import { Button } from '../Button/Button'
import { QRCodeComponent } from './QRCodeComponent'
import { useQrNotificationVisible } from './useQrNotificationVisible'
import styles from './MobileAppQr.module.css'

const stores = [
  { name: 'NOTIFICATION_CENTER.ORVEL_MOBILE_APPLE_STORE', Icon: Smartphone },
  { name: 'NOTIFICATION_CENTER.ORVEL_MOBILE_GOOGLE_STORE', Icon: Play },
]

/** Invites to the mobile application from the notification centre. */
export function QRNotificationEntry() {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  if (!useQrNotificationVisible()) return null
  const dontShowAgain = (event: MouseEvent) => {
    event.preventDefault()
    event.stopPropagation()
    dispatch(setQRCodeDownloadMobileAppDontShowAgain(true))
  }
  return (
    <section className={styles.entry} aria-labelledby="qr-notification-title">
      <header>
        <h3 id="qr-notification-title">{t('NOTIFICATION_CENTER.ORVEL_MOBILE_DOWNLOAD_TITLE')}</h3>
        <Button variant="link" aria-label={t('NOTIFICATION_CENTER.DONT_SHOW_AGAIN')} onClick={dontShowAgain}>
          {t('NOTIFICATION_CENTER.ORVEL_MOBILE_DONTSHOW_BUTTON')}
        </Button>
      </header>
      <QRCodeComponent value={ORVEL_DOWNLOAD_URL} size={90} />
      <div className={styles.stores}>
        {stores.map(({ name, Icon }) => (
          <span key={name} role="img" aria-label={t(name)} className={styles.badge}>
            <Icon size={16} strokeWidth={1.5} />
            {t(name)}
          </span>
        ))}
      </div>
    </section>
  )
}
