import { useTranslation } from 'react-i18next'
import { Illustration } from '../../components/Illustration/Illustration'
import styles from './Rooms.module.css'

export function Rooms() {
  const { t } = useTranslation()
  return (
    <main className={styles.rooms} aria-labelledby="rooms-title">
      <div className={styles.card}>
        <Illustration scene="surfer" />
        <h1 id="rooms-title">{t('ROOM_CONTROLS_PAGE.TITLE')}</h1>
        <p>{t('ROOM_CONTROLS_PAGE.COMING_SOON')}</p>
      </div>
    </main>
  )
}
