import { Component, lazy, type ReactNode, Suspense } from 'react'
import { useTranslation } from 'react-i18next'
import { log } from '#shared/log'
import styles from './MobileAppQr.module.css'

const QRCodeSVG = lazy(async () => ({ default: (await import('qrcode.react')).QRCodeSVG }))

class OnFailure extends Component<{ show: ReactNode; children: ReactNode }> {
  override state = { hasFailed: false }
  static getDerivedStateFromError = () => ({ hasFailed: true })
  override componentDidCatch = (error: Error) => log.error('Error generating QR code:', error)
  override render = () => (this.state.hasFailed ? this.props.show : this.props.children)
}

/** Always dark on light: cameras don't read the inverse. */
export function QRCodeComponent({ value, size = 66 }: { value: string; size?: number }) {
  const { t } = useTranslation()
  const loading = (
    <span className={styles.loading} style={{ width: size, height: size }}>
      {t('GENERAL.LOADING')}
    </span>
  )
  return (
    <OnFailure key={value} show={loading}>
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
    </OnFailure>
  )
}
