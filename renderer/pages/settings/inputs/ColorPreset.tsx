import { useTranslation } from 'react-i18next'
import {
  DEVICE_SETTING_DISPLAY_COLOR_PRESET_BLUE,
  DEVICE_SETTING_DISPLAY_COLOR_PRESET_GREEN,
  DEVICE_SETTING_DISPLAY_COLOR_PRESET_RED,
} from '#shared/constants/device-settings'
import { memberOf, readNumber } from '#shared/device-settings/values'
import { GenericLabel } from '../../../components/Setting/GenericLabel'
import type { SettingInputProps } from '../../../components/Setting/input'
import { SliderComponent } from '../../../components/Slider/Slider'
import styles from './inputs.module.css'

const GAINS = [
  { colour: 'red', name: DEVICE_SETTING_DISPLAY_COLOR_PRESET_RED },
  { colour: 'green', name: DEVICE_SETTING_DISPLAY_COLOR_PRESET_GREEN },
  { colour: 'blue', name: DEVICE_SETTING_DISPLAY_COLOR_PRESET_BLUE },
]

/** How much red, green and blue a monitor shows. */
export function ColorPreset({ id, setting, compoundChangeCallback, disabled }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const title = t('DeviceSettings.COLOR_PRESET.CUSTOM_RGB')
  return (
    <div className={styles.gains}>
      <GenericLabel setting={{ ...setting, hideTitle: false }} title={title} />
      {GAINS.map(({ colour, name }) => {
        const member = memberOf(setting, name)
        const caption = t(`DISPLAY.${colour.toUpperCase()}`)
        return (
          <div key={name} className={styles.gain}>
            <span aria-hidden>{caption}</span>
            <SliderComponent
              id={`${id}-color-preset-${colour}-slider`}
              min={0}
              max={255}
              value={readNumber(member) ?? 0}
              onCommit={(value) => compoundChangeCallback([{ name, value, type: 'int' }])}
              showValue={false}
              disabled={disabled}
              ariaLabel={`${title} ${caption}`}
              testId={`${colour}-slider`}
            />
          </div>
        )
      })}
    </div>
  )
}
