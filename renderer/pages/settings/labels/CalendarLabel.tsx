import { useAppSelector } from '../../../state'
import { useSettingTranslation } from '../texts'
import { GenericLabel } from './GenericLabel'
import type { SettingLabelProps } from './SettingLabel'

export function CalendarLabel({ setting, id }: SettingLabelProps) {
  const { settingName, settingDescription } = useSettingTranslation(setting)
  const email = useAppSelector((state) => state.msAuthReducer.user?.email)
  return <GenericLabel id={id} setting={setting} title={settingName} description={email || settingDescription} />
}
