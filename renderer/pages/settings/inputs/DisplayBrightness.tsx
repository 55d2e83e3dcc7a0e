import { useTranslation } from 'react-i18next'
import { DEVICE_SETTING_DISPLAY_POWER_CONSUMPTION } from '#shared/constants/device-settings'
import { readText } from '#shared/device-settings/values'
import type { SettingInputProps } from '../../../components/Setting/input'
import { SliderComponent } from '../../../components/Slider/Slider'
import { useDeviceId } from '../../../devices/device-id'
import { useDeviceSetting } from '../../../wishes/wishes'
import plain from '../../../components/Setting/inputs.module.css'
import styles from './inputs.module.css'

/** The slider for a monitor's brightness, and the power that the monitor consumes. */
export function DisplayBrightness(props: SettingInputProps<number>) {
  const { id, setting, internalState = 0, changeCallback, disabled, ariaLabelledBy, ariaDescribedBy } = props
  const { t } = useTranslation()
  const consumption = useDeviceSetting(useDeviceId(), DEVICE_SETTING_DISPLAY_POWER_CONSUMPTION)
  const power = readText(consumption)
  const { meta } = setting
  return (
    <div className={plain.field}>
      <SliderComponent
        id={id}
        min={meta?.rangeMin ?? 0}
        max={meta?.rangeMax || 100}
        step={meta?.rangeStep || 1}
        value={internalState}
        onCommit={changeCallback}
        showValue={false}
        disabled={disabled}
        ariaLabelledby={ariaLabelledBy}
        ariaDescribedBy={ariaDescribedBy}
        testId="brightness-slider"
      />
      {power && (
        <small className={styles.consumption}>
          {t(`DeviceSettings.${DEVICE_SETTING_DISPLAY_POWER_CONSUMPTION}.name`)}: {power}
        </small>
      )}
    </div>
  )
}
