import { SliderComponent } from '../Slider/Slider'
import type { SettingInputProps } from './input'
import styles from './inputs.module.css'

export function SliderInput(props: SettingInputProps<number>) {
  const { id, setting, internalState = 0, changeCallback, disabled, ariaLabelledBy, ariaDescribedBy } = props
  const { meta, autoMode } = setting
  return (
    <span className={styles.field}>
      <SliderComponent
        id={id}
        min={meta?.rangeMin ?? 0}
        max={meta?.rangeMax ?? 0}
        step={meta?.rangeStep ?? 1}
        value={internalState}
        onCommit={(value) => changeCallback(value)}
        showValue={false}
        disabled={disabled}
        autoEnabled={autoMode}
        onClickAuto={meta?.autoSupported ? () => changeCallback(undefined, !autoMode) : undefined}
        disabledAuto={disabled}
        ariaLabelledby={ariaLabelledBy}
        ariaDescribedBy={ariaDescribedBy}
      />
    </span>
  )
}
