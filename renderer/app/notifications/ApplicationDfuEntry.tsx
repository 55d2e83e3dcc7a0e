import { useTranslation } from 'react-i18next'
import { setAppAcknowledgedUpdate } from '#shared/slices/appSettings'
import type { AvailableSoftwareUpdateRecord } from '#shared/slices/devices'
import { useLastingDialogs } from '../../components/LastingDialogs/lasting-dialogs'
import { MarkedText } from '../../i18n/MarkedText'
import { executeSoftwareUpdate } from '../../ocs/requests'
import { useAppDispatch } from '../../state'
import { DfuEntry } from './DfuEntry'
import { usePrerequisiteError } from './usePrerequisiteError'
import styles from './Entry.module.css'

type ApplicationDfuEntryProps = Pick<AvailableSoftwareUpdateRecord, 'component' | 'availableVersion' | 'statuses'>

export function ApplicationDfuEntry({ component, availableVersion, statuses }: ApplicationDfuEntryProps) {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  const { showAppUpdate } = useLastingDialogs()

  return (
    <DfuEntry
      productName={t('NOTIFICATION_CENTER.ORVEL_UPDATE_TITLE')}
      version={availableVersion}
      prerequisiteError={usePrerequisiteError(statuses)}
      doUpdate={() => {
        executeSoftwareUpdate(component, availableVersion)
        showAppUpdate()
      }}
      hideUpdate={() => dispatch(setAppAcknowledgedUpdate({ version: availableVersion }))}
    >
      <p className={styles.offer}>
        <MarkedText
          i18nKey="NOTIFICATION_CENTER.ORVEL_UPDATE_DESCRIPTION"
          values={{ availableVersion }}
          components={{ linkText: <span className={styles.version} /> }}
        />
      </p>
      {statuses.includes('PolicyFirmwareRequirement') && (
        <ul>
          <li>{t('DFU.POLICY_UPDATE_NOTE')}</li>
        </ul>
      )}
    </DfuEntry>
  )
}
