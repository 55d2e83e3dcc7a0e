import { GenericLabel, type SettingLabelProps } from '../../../components/Setting/GenericLabel'
import { useSettingTranslation } from '../../../components/Setting/texts'
import { useAppSelector } from '../../../state'

export function CalendarLabel({ setting, id }: SettingLabelProps) {
  const { settingName, settingDescription } = useSettingTranslation(setting)
  const email = useAppSelector((state) => state.msAuthReducer.user?.email)
  return <GenericLabel id={id} setting={setting} title={settingName} description={email || settingDescription} />
}
