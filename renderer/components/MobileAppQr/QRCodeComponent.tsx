import { lazy, Suspense } from 'react'
import { useTranslation } from 'react-i18next'
import { log } from '#shared/log'
import { ErrorBoundary } from '../ErrorBoundary/ErrorBoundary'
import styles from './MobileAppQr.module.css'

const QRCodeSVG = lazy(async () => ({ default: (await import('qrcode.react')).QRCodeSVG }))

const reportFailure = (error: unknown) => log.error('Error generating QR code:', error)

/** Always dark on light: cameras don't read the inverse. */
export function QRCodeComponent({ value, size = 66 }: { value: string; size?: number }) {
  const { t } = useTranslation()
  const loading = (
    <span className={styles.loading} style={{ width: size, height: size }}>
      {t('GENERAL.LOADING')}
    </span>
  )
  return (
    <ErrorBoundary key={value} fallback={loading} onError={reportFailure}>
      <Suspense fallback={loading}>
        <QRCodeSVG
          value={value}
          size={size}
          level="M"
          marginSize={2}
          bgColor="#FFFFFF"
          fgColor="#000000"
          role="img"
          aria-label={t('GENERAL.QR_CODE')}
        />
      </Suspense>
    </ErrorBoundary>
  )
}
