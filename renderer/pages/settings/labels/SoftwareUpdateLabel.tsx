import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { selectAvailableAppSoftwareUpdate } from '#shared/app-settings/selectors'
import { useAppVersion } from '../../../app-version'
import { SvgCircleCheck } from '../../../components/Icons/Icons'
import { GenericLabel, type SettingLabelProps } from '../../../components/Setting/GenericLabel'
import { selectSoftwareUpdateStatus } from '../../../devices/selectors'
import { queryLatestAppUpdate } from '../../../ocs/requests'
import { useAppSelector } from '../../../state'
import { RestrictedLabelWide } from './RestrictedLabel'
import styles from '../../../components/Setting/GenericLabel.module.css'

/** The installed version, and the one that is offered or on its way. */
export function SoftwareUpdateLabel({ setting, id }: SettingLabelProps) {
  const { t } = useTranslation()
  const offered = useAppSelector(selectAvailableAppSoftwareUpdate)
  const { status } = useAppSelector(selectSoftwareUpdateStatus)
  const currentVersion = useAppVersion() ?? ''

  useEffect(() => void queryLatestAppUpdate(), [])

  const text = (key: string, versions?: Record<string, string>) => t(`ApplicationSettings.QuorraVersion.${key}`, versions)
  const isAvailable = Boolean(offered?.availableVersion) && offered?.availableVersion !== offered?.currentVersion
  const isRunning = status === 'Downloading' || status === 'Installing'
  if (!isAvailable && !isRunning) {
    const upToDate = currentVersion && (
      <span className={styles.withIcon}>
        <SvgCircleCheck />
        {text('upToDate', { currentVersion })}
      </span>
    )
    return <GenericLabel id={id} setting={setting} title={text('name')} description={upToDate} />
  }
  const availableVersion = offered?.availableVersion || offered?.currentVersion || currentVersion
  return (
    <RestrictedLabelWide
      id={id}
      setting={setting}
      customDescription={
        <span className={styles.lines}>
          {status === 'Downloading'
            ? text('updateDownloading', { availableVersion })
            : text('description', { currentVersion, availableVersion })}
          {isRunning && <span>{t('NOTIFICATIONS.SOFTWARE_UPDATE.RESTART_WARNING')}</span>}
        </span>
      }
    />
  )
}
