import { useTranslation } from 'react-i18next'
import { findHindrance } from '#shared/notifications/reminders'
import { Button } from '../../components/Button/Button'
import { classes } from '../../components/classes'
import { Illustration } from '../../components/Illustration/Illustration'
import { useAppSelector } from '../../state'
import { DualSpinner } from './DualSpinner'
import styles from './WellbeingCard.module.css'

export interface WellbeingCardProps {
  /** Opens the setup of the reminders. */
  action: () => void
  /** The card has the whole column to itself. */
  isSingle?: boolean
}

/** The reminders' card on the dashboard. */
export function WellbeingCard({ action, isSingle = false }: WellbeingCardProps) {
  const { t } = useTranslation()
  const hasBeenConfigured = useAppSelector((state) => state.wellbeingReducer.wellbeing.hasBeenConfigured)
  const isActive = useAppSelector((state) => !findHindrance(state, 'hydration') || !findHindrance(state, 'movement'))

  if (!isActive && !hasBeenConfigured) {
    return (
      <div className={styles.invitation}>
        <Illustration scene="calm" className={styles.picture} />
        <h2>{t('DASHBOARD.WELLBEING_CARD.TITLE')}</h2>
        <p>{t('DASHBOARD.WELLBEING_CARD.DESCRIPTION')}</p>
        <Button onClick={action}>{t('DASHBOARD.WELLBEING_CARD.BUTTON_TEXT')}</Button>
      </div>
    )
  }
  return (
    <button type="button" className={classes(styles.reminders, isSingle && styles.single)} onClick={action}>
      <span className={styles.title}>{t('WELLBEING.TITLE')}</span>
      {isSingle && <Illustration scene="wellbeing" className={styles.picture} />}
      <span className={styles.state}>
        <DualSpinner disabled={!isActive} />
        {!isActive && <span className={styles.paused}>{t('EE.PAUSED')}</span>}
      </span>
    </button>
  )
}
