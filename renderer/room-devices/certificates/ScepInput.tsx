import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import {
  DEVICE_SETTING_CERT_INFO,
  DEVICE_SETTING_SCEP,
  DEVICE_SETTING_SCEP_ENABLED,
  DEVICE_SETTING_SCEP_STATUS,
} from '#shared/constants/device-settings'
import { memberOf, readFlag, readText } from '#shared/device-settings/values'
import { Button } from '../../components/Button/Button'
import { lateDialog } from '../../components/Late/late'
import type { SettingInputProps } from '../../components/Setting/input'
import { MemberInput } from '../../components/Setting/MemberInput'
import { usePolledSetting } from '../../device-settings/usePolledSetting'
import { useDeviceId } from '../../devices/device-id'
import { getDeviceSetting } from '../../ocs/requests'
import { FormField, labelIdOf } from '../form/FormField'
import { StatusRow } from '../form/StatusRow'
import styles from './certificates.module.css'

const ScepSettingsModal = lateDialog(async () => (await import('./ScepSettingsModal')).ScepSettingsModal)

const STATUS_EVERY_MS = 3000
const UNSETTLED = /pending|progress|ing$/i

/** Sets whether a room device fetches its certificates by itself, and shows whether it has. */
export function SCEPInput({ id, setting, disabled, compoundChangeCallback }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const deviceId = useDeviceId()
  const [isOpen, setIsOpen] = useState(false)
  const member = (name: string) => memberOf(setting, name)
  const [enabled, reported] = [member(DEVICE_SETTING_SCEP_ENABLED), member(DEVICE_SETTING_SCEP_STATUS)]
  const status = readText(reported) ?? ''
  usePolledSetting(deviceId, DEVICE_SETTING_SCEP, STATUS_EVERY_MS, UNSETTLED.test(status))
  useEffect(() => {
    // Reads the list of certificates anew once an enrolment has ended, which may have brought one.
    if (deviceId && status && !UNSETTLED.test(status)) getDeviceSetting(deviceId, DEVICE_SETTING_CERT_INFO)
  }, [deviceId, status])

  if (!deviceId) return null
  const isOn = readFlag(enabled) === true
  return (
    <fieldset id={id} disabled={disabled} className={styles.group}>
      {enabled && (
        <FormField id={`${id}-enabled`} label={<span className={styles.title}>{t('DeviceSettings.SCEP.name')}</span>} isInline>
          <MemberInput
            id={`${id}-enabled`}
            setting={enabled}
            ariaLabelledBy={labelIdOf(`${id}-enabled`)}
            handleSettingChange={(value) => compoundChangeCallback([{ name: enabled.id, type: 'bool', value }])}
          />
        </FormField>
      )}
      {isOn && (
        <>
          <StatusRow id={`${id}-status`} label={t(`DeviceSettings.${DEVICE_SETTING_SCEP_STATUS}.name`)} isInline>
            {status || t('SUPPORT.UNKNOWN')}
          </StatusRow>
          <FormField id={`${id}-configuration`} label={t('MODALS.SCEP.TITLE')} isInline>
            <Button id={`${id}-edit`} aria-labelledby={`${id}-edit ${labelIdOf(`${id}-configuration`)}`} onClick={() => setIsOpen(true)}>
              {t('BUTTONS.EDIT')}
            </Button>
          </FormField>
        </>
      )}
      {isOpen && <ScepSettingsModal id={`${id}-settings`} deviceId={deviceId} setting={setting} onClose={() => setIsOpen(false)} />}
    </fieldset>
  )
}
