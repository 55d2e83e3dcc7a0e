import type { SettingInputProps } from './input'
import { StandaloneRadioInput } from './StandaloneRadioInput'
import { useSettingTranslation } from './texts'

export function RadioInput(props: SettingInputProps<string>) {
  const { id, setting, internalState, changeCallback, disabled, ariaLabelledBy, ariaDescribedBy } = props
  const { options, optionsDescriptions } = useSettingTranslation(setting)
  const values = setting.meta?.possibleValues ?? []
  return (
    <StandaloneRadioInput
      id={id}
      options={values.map((value) => ({ value, label: options?.[value] ?? value, description: optionsDescriptions?.[value] }))}
      value={internalState}
      onChange={changeCallback}
      disabled={disabled}
      ariaLabelledBy={ariaLabelledBy}
      ariaDescribedBy={ariaDescribedBy}
    />
  )
}
