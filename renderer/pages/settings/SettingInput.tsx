import { SettingInputFrame, type SettingInputOwnProps } from '../../components/Setting/MemberInput'
import { SettingsComponents } from './setting-inputs'

/** The input that belongs to the setting's control type. */
export function SettingInput(props: SettingInputOwnProps) {
  const { controlType } = props.setting
  const Input = controlType && SettingsComponents[controlType]
  return Input && typeof Input !== 'string' ? <SettingInputFrame {...props} Input={Input} /> : null
}
