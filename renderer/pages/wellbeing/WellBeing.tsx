import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Illustration, type IllustrationProps } from '../../components/Illustration/Illustration'
import { Page } from '../../components/Page/Page'
import { WellbeingModal } from './WellbeingModal'
import styles from './WellBeing.module.css'

export function WellBeing() {
  const { t } = useTranslation()
  const [isSetupOpen, setSetupOpen] = useState(false)
  return (
    <Page title={t('WELLBEING.TITLE')} contentClassName={styles.cards}>
      <button type="button" className={styles.card} onClick={() => setSetupOpen(true)}>
        <CardContent card="REMINDERS" scene="wellbeing" />
      </button>
      <Link to="../wellbeing/best-practices" className={styles.card}>
        <CardContent card="BEST_PRACTICES" scene="bestPractices" />
      </Link>
      {isSetupOpen && <WellbeingModal onClose={() => setSetupOpen(false)} />}
    </Page>
  )
}

function CardContent({ card, scene }: { card: string; scene: IllustrationProps['scene'] }) {
  const { t } = useTranslation()
  return (
    <>
      <Illustration scene={scene} />
      <span className={styles.title}>{t(`WELLBEING.CARDS.${card}.TITLE`)}</span>
      <span className={styles.description}>{t(`WELLBEING.CARDS.${card}.DESCRIPTION`)}</span>
    </>
  )
}
