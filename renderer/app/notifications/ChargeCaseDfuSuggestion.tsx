import { useTranslation } from 'react-i18next'
import { IconButton } from '../../components/Button/Button'
import { SvgClose, SvgUsbCable } from '../../components/Icons/Icons'
import styles from './Entry.module.css'

interface ChargeCaseDfuSuggestionProps {
  productName: string
  onDismiss: () => void
}

export function ChargeCaseDfuSuggestion({ productName, onDismiss }: ChargeCaseDfuSuggestionProps) {
  const { t } = useTranslation()
  const title = t('NOTIFICATION_CENTER.CHARGE_CASE_UPDATE_CHECK_TITLE', { productName })
  return (
    <section className={styles.entry} aria-label={title}>
      <header>
        <SvgUsbCable className={styles.usbCable} />
        <h3>{title}</h3>
        <IconButton label={t('NOTIFICATION_CENTER.DONT_SHOW_AGAIN')} onClick={onDismiss}>
          <SvgClose size={16} />
        </IconButton>
      </header>
      <p>{t('NOTIFICATION_CENTER.CHARGE_CASE_UPDATE_CHECK_DESCRIPTION')}</p>
    </section>
  )
}
