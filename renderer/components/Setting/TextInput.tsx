import { useState } from 'react'
import { postNotification } from '#shared/notifications/toasts'
import { TextInputField } from '../TextInputField/TextInputField'
import type { SettingInputProps } from './input'
import { useSettingTranslation, useValidationTranslation } from './texts'
import styles from './inputs.module.css'

interface TextInputProps extends SettingInputProps<string> {
  hideInput?: boolean
}

export function TextInput(props: TextInputProps) {
  const { id, setting, internalState = '', changeCallback, disabled, ariaLabelledBy, ariaDescribedBy, hideInput } = props
  const { textInputPlaceholder } = useSettingTranslation(setting)
  const { inputError, buttonText } = useValidationTranslation(setting)
  // The text while the user edits it. Otherwise the field shows the device's value.
  const [typed, setTyped] = useState<string>()

  function handleChange(text: string, submitted: boolean) {
    setTyped(text)
    // Reports a member of a compound setting on every edit, unchecked: the dialog around it checks and sends the members.
    if (setting.meta?.isMetaParam) return changeCallback(text)
    if (!submitted) return
    if (setting.regexPattern && !setting.regexPattern.test(text)) return void postNotification(inputError, 'error')
    setTyped(undefined)
    changeCallback(text)
  }

  return (
    <TextInputField
      id={id}
      className={styles.field}
      editText={typed ?? internalState}
      onChange={handleChange}
      submitText={buttonText}
      placeholder={textInputPlaceholder}
      hideInput={hideInput}
      disabled={disabled}
      ariaLabelledBy={ariaLabelledBy}
      ariaDescribedBy={ariaDescribedBy}
    />
  )
}

export const PasswordInput = (props: SettingInputProps<string>) => <TextInput {...props} hideInput />
