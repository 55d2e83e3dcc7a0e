import { useTranslation } from 'react-i18next'
import { selectAvailableAppSoftwareUpdate } from '#shared/app-settings/selectors'
import { Button } from '../../../components/Button/Button'
import { useLastingDialogs } from '../../../components/LastingDialogs/lasting-dialogs'
import type { SettingInputProps } from '../../../components/Setting/input'
import { selectSoftwareUpdateStatus } from '../../../devices/selectors'
import { executeSoftwareUpdate } from '../../../ocs/requests'
import { useAppSelector } from '../../../state'
import styles from './inputs.module.css'

/** The button that updates the application. */
export function SoftwareUpdateButton({ id, disabled, ariaDescribedBy }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const { showAppUpdate } = useLastingDialogs()
  const offered = useAppSelector(selectAvailableAppSoftwareUpdate)
  const { status } = useAppSelector(selectSoftwareUpdateStatus)

  if (status === 'Downloading') return <span className={styles.badge}>{t('NOTIFICATIONS.SOFTWARE_UPDATE.DOWNLOADING')}</span>
  if (!offered?.availableVersion || offered.availableVersion === offered.currentVersion) return null
  return (
    <Button
      id={id}
      disabled={disabled}
      aria-describedby={ariaDescribedBy}
      onClick={() => {
        executeSoftwareUpdate(offered.component, offered.availableVersion)
        showAppUpdate()
      }}
    >
      {t('ApplicationSettings.QuorraVersion.buttonText')}
    </Button>
  )
}
