import { useTranslation } from 'react-i18next'
import { selectSoftphonesList } from '#shared/app-settings/selectors'
import { setApplicationSetting } from '#shared/app-settings/settings'
import { SettingChangeSource } from '#shared/constants/settings'
import { CheckBox } from '../../../components/CheckBox/CheckBox'
import type { SettingInputProps } from '../../../components/Setting/input'
import { sendSoftphoneControl } from '../../../ocs/requests'
import { useAppSelector } from '../../../state'
import styles from './inputs.module.css'

/** Which softphones and media players may work with the devices. */
export function SoftphoneCheckboxList({ id, disabled }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const softphones = useAppSelector(selectSoftphonesList)

  function toggle(changed: string) {
    const list = softphones.map((one) => (one.id === changed ? { ...one, enabled: !one.enabled } : one))
    void setApplicationSetting('SoftphonesAndMediaPlayersEnabled', list, SettingChangeSource.User)
    void sendSoftphoneControl(changed, list.find((one) => one.id === changed)!.enabled)
  }

  return [...softphones]
    .sort((a, b) => a.displayName.localeCompare(b.displayName))
    .map((softphone) => (
      <div key={softphone.id} className={styles.labelled}>
        <CheckBox
          id={`${id}-${softphone.id}`}
          label={softphone.displayName}
          checked={softphone.enabled}
          func={() => toggle(softphone.id)}
          disabled={disabled}
        />
        {softphone.connected && <span className={styles.badge}>{t('SOFTPHONES.CONNECTED')}</span>}
      </div>
    ))
}
