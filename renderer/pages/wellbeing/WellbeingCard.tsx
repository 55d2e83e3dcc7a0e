import { useTranslation } from 'react-i18next'
import { Button } from '../../components/Button/Button'

interface WellbeingCardProps {
  /** Opens the setup of the reminders. */
  action: () => void
  /** The card has the whole column to itself. */
  isSingle?: boolean
}

export function WellbeingCard({ action }: WellbeingCardProps) {
  const { t } = useTranslation()
  return (
    <>
      <h2>{t('DASHBOARD.WELLBEING_CARD.TITLE')}</h2>
      <p>{t('DASHBOARD.WELLBEING_CARD.DESCRIPTION')}</p>
      <Button onClick={action}>{t('DASHBOARD.WELLBEING_CARD.BUTTON_TEXT')}</Button>
    </>
  )
}
