import { useTranslation } from 'react-i18next'
import { DEVICE_SETTING_DISPLAY_REFRESH_RATE, DEVICE_SETTING_DISPLAY_RESOLUTION } from '#shared/constants/device-settings'
import { memberOf, readText } from '#shared/device-settings/values'
import { DropdownSelect } from '../../../components/DropdownSelect/DropdownSelect'
import type { SettingInputProps } from '../../../components/Setting/input'
import plain from '../../../components/Setting/inputs.module.css'
import styles from './inputs.module.css'

const MEMBERS = [
  { name: DEVICE_SETTING_DISPLAY_RESOLUTION, title: 'RESOLUTION' },
  { name: DEVICE_SETTING_DISPLAY_REFRESH_RATE, title: 'REFRESH_RATE' },
]

export function ResolutionRefreshRate({ id, setting, compoundChangeCallback, disabled }: SettingInputProps<never>) {
  const { t } = useTranslation()
  return (
    <div className={styles.steps}>
      {MEMBERS.map(({ name, title }) => {
        const member = memberOf(setting, name)
        if (!member) return null
        return (
          <label key={name} className={styles.labelled}>
            {t(`DeviceSettings.RESOLUTION_REFRESH_RATE.${title}`)}
            <DropdownSelect
              id={`${id}-${title.toLowerCase()}`}
              className={plain.field}
              options={(member.meta?.possibleValues ?? []).map((value) => ({ value }))}
              value={readText(member)}
              changeSelection={(value) => compoundChangeCallback([{ name, type: 'enum', value }])}
              disabled={disabled}
            />
          </label>
        )
      })}
    </div>
  )
}
