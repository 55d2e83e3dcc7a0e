import { useTranslation } from 'react-i18next'
import type { Hold } from '#shared/notifications/reminders'
import { SvgLock } from '../../components/Icons/Icons'
import styles from './HoldNote.module.css'

interface HoldNoteProps {
  /** The element's id, to which the locked switch refers. */
  id: string
  hold?: Hold
}

/** Says what locks a reminder's switch: the organisation, or another setting that is off. */
export function HoldNote({ id, hold }: HoldNoteProps) {
  const { t } = useTranslation()
  if (!hold) return null
  const master = `${t('ApplicationSettings.TITLE')} – ${t(`ApplicationSettings.${hold}.name`)}: ${t('GENERAL.OFF')}`
  return (
    <p id={id} className={styles.note}>
      <SvgLock />
      {hold === 'organisation' ? t('SETTINGS_TABS.TOOLTIP_MANAGED_BY_IT') : master}
    </p>
  )
}
