import { ToggleSwitch } from '../ToggleSwitch/ToggleSwitch'
import type { SettingInputProps } from './input'

export function ToggleInput({
  id,
  internalState = false,
  changeCallback,
  disabled,
  ariaLabelledBy,
  ariaDescribedBy,
}: SettingInputProps<boolean>) {
  return (
    <ToggleSwitch
      id={id}
      checked={internalState}
      func={() => changeCallback(!internalState)}
      disabled={disabled}
      ariaLabelledBy={ariaLabelledBy}
      ariaDescribedBy={ariaDescribedBy}
    />
  )
}
