import { flushSync } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { ORVEL_DOMAIN, ORVEL_DOWNLOAD_URL } from '#shared/constants/links'
import { setQRCodeDownloadMobileAppDontShowAgain } from '#shared/slices/appSettings'
import { useAppDispatch } from '../../state'
import { focusPage } from '../focus'
import { QRCodeComponent } from './QRCodeComponent'
import { useQrNotificationVisible } from './useQrNotificationVisible'
import styles from './MobileAppQr.module.css'

/** Invites to the mobile application beside a page. */
export function QRSidePanel() {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  if (!useQrNotificationVisible()) return null
  const close = () => {
    flushSync(() => dispatch(setQRCodeDownloadMobileAppDontShowAgain(true)))
    focusPage()
  }
  return (
    <aside className={styles.panel} aria-labelledby="qr-side-panel-title">
      <button type="button" aria-label={t('BUTTONS.CLOSE')} onClick={close}>
        ×
      </button>
      <h2 id="qr-side-panel-title">{t('NOTIFICATION_CENTER.ORVEL_MOBILE_DOWNLOAD_TITLE')}</h2>
      <QRCodeComponent value={ORVEL_DOWNLOAD_URL} />
      <span>{ORVEL_DOMAIN}</span>
    </aside>
  )
}
