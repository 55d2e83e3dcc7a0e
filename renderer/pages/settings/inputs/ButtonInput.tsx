import { Button } from '../../../components/Button/Button'
import type { SettingInputProps } from '../../../components/Setting/input'
import { useSettingTranslation } from '../../../components/Setting/texts'

export function ButtonInput({ id, setting, changeCallback, disabled, ariaDescribedBy }: SettingInputProps<boolean>) {
  const { buttonText } = useSettingTranslation(setting)
  return (
    <Button id={id} disabled={disabled} aria-describedby={ariaDescribedBy} onClick={() => changeCallback(true)}>
      {buttonText}
    </Button>
  )
}
