import { memo } from 'react'
import type { UiSetting } from '#shared/device-settings/types'
import { sanitizeHtmlId } from '#shared/i18n/text'
import { useSettingTranslation } from '../../components/Setting/texts'
import { isSettingExposed } from '../../device-settings/model'
import { changeHandlers, useWished } from '../../wishes/wishes'
import { SettingInput } from '../settings/SettingInput'
import styles from './ControlSettingItem.module.css'

interface ControlSettingItemProps {
  setting: UiSetting
  deviceId: string
}

/** The row of one camera setting. Pan, tilt and zoom have buttons instead. */
export const ControlSettingItem = memo(function ControlSettingItem({ setting: reported, deviceId }: ControlSettingItemProps) {
  const setting = useWished(deviceId, reported.id, reported)
  const { settingName } = useSettingTranslation(setting)
  if (!isSettingExposed(setting)) return null
  const elementId = sanitizeHtmlId(setting.id)
  const [labelId, inputId] = [`setting-label-${elementId}`, `setting-input-${elementId}`]
  return (
    <div className={styles.row}>
      {!setting.hideTitle && (
        <label id={labelId} htmlFor={inputId}>
          {settingName}
        </label>
      )}
      <div className={styles.input}>
        <SettingInput
          id={inputId}
          setting={setting}
          ariaLabelledBy={setting.hideTitle ? undefined : labelId}
          {...changeHandlers(deviceId, setting.id)}
        />
      </div>
    </div>
  )
})
