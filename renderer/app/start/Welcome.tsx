import { type MouseEvent, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { selectEnableCalendarWidget } from '#shared/app-settings/selectors'
import { VEXO_BLOG } from '#shared/constants/links'
import { setSetting } from '#shared/slices/appSettings'
import { setWelcomePage } from '#shared/slices/uiState'
import { desktopBridge } from '../../bridge'
import { Button } from '../../components/Button/Button'
import { Illustration } from '../../components/Illustration/Illustration'
import { SvgQuorra } from '../../components/logos'
import { useAppDispatch, useAppSelector } from '../../state'
import { DalvoLogo } from './DalvoLogo'
import styles from './Welcome.module.css'

const features = ['CALENDAR', 'SUPPORT', 'MORE']

export function Welcome({ onComplete }: { onComplete: () => void }) {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  const isCalendarOn = useAppSelector(selectEnableCalendarWidget)

  useEffect(() => {
    dispatch(setWelcomePage(true))
    return () => void dispatch(setWelcomePage(false))
  }, [dispatch])

  const getStarted = () => {
    dispatch(setSetting({ settingName: 'InitialLoginCompleted', value: true }))
    onComplete()
  }
  const learnMore = (event: MouseEvent) => {
    event.preventDefault()
    desktopBridge.openExternalUrl(VEXO_BLOG)
  }

  return (
    <main className={styles.welcome}>
      <div className={styles.dragRegion} />
      <SvgQuorra title={t('GENERAL.QUORRA_LOGO')} />
      <section className={styles.greeting} aria-labelledby="welcome-heading">
        <h1 id="welcome-heading">{t('FTU.WELCOME.TITLE')}</h1>
        <p>{t('FTU.WELCOME.DESCRIPTION')}</p>
      </section>
      <section className={styles.features} aria-labelledby="features-heading">
        <Illustration scene="surfer" />
        <div>
          <h2 id="features-heading">{t('FTU.WELCOME.FEATURES_TITLE')}</h2>
          <ul>
            {features
              .filter((feature) => feature !== 'CALENDAR' || isCalendarOn)
              .map((feature) => (
                <li key={feature}>
                  <strong>{t(`FTU.WELCOME.${feature}_TITLE`)}</strong>
                  <p>{t(`FTU.WELCOME.${feature}_DESCRIPTION`)}</p>
                </li>
              ))}
          </ul>
        </div>
      </section>
      <div className={styles.buttons}>
        <a href={VEXO_BLOG} onClick={learnMore}>
          {t('FTU.WELCOME.LEARN_MORE')}
        </a>
        <Button variant="primary" onClick={getStarted}>
          {t('FTU.WELCOME.GET_STARTED')}
        </Button>
      </div>
      <DalvoLogo className={styles.maker} width={19} height={25} />
    </main>
  )
}
