import { useTranslation } from 'react-i18next'
import { Button } from '../../components/Button/Button'

export function PairNewDeviceButton({ onClick, className }: { onClick: () => void; className?: string }) {
  const { t } = useTranslation()
  const label = t('DETAIL.OVERVIEW.USB_PAIRING_MODE')
  return (
    <Button title={label} onClick={onClick} className={className}>
      {label}
    </Button>
  )
}
