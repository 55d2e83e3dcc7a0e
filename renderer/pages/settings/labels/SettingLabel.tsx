import type { ComponentType } from 'react'
import type { LabelType } from '#shared/device-settings/types'
import { GenericLabel, type SettingLabelProps } from '../../../components/Setting/GenericLabel'
import { useSettingTranslation } from '../../../components/Setting/texts'
import { AboutLabel } from './AboutLabel'
import { CalendarLabel } from './CalendarLabel'
import { LoginLabel } from './LoginLabel'
import { PowerSchedulerLabel } from './PowerSchedulerLabel'
import { ReminderLabel } from './ReminderLabel'
import { RestrictedLabelNarrow, RestrictedLabelWide, RestrictedLabelWithDfuPrerequisites } from './RestrictedLabel'
import { SoftwareUpdateLabel } from './SoftwareUpdateLabel'
import { TenantInvitationLabel } from './TenantInvitationLabel'
import { WifiLabel } from './WifiLabel'

function PlainLabel({ setting, id }: SettingLabelProps) {
  const { settingName, settingDescription } = useSettingTranslation(setting)
  return <GenericLabel id={id} setting={setting} title={settingName} description={settingDescription} />
}

/** The special labels. All other settings show just their name and description. */
// prettier-ignore
const SettingsLabels: Record<LabelType, ComponentType<SettingLabelProps>> = {
  ABOUT_LABEL:                                 AboutLabel,
  CALENDAR_LABEL:                              CalendarLabel,
  LOGIN_LABEL:                                 LoginLabel,
  NONE:                                        () => null,
  POWER_SCHEDULER_LABEL:                       PowerSchedulerLabel,
  REMINDER_LABEL:                              ReminderLabel,
  RESTRICTED_LABEL_NARROW:                     RestrictedLabelNarrow,
  RESTRICTED_LABEL_WIDE:                       RestrictedLabelWide,
  RESTRICTED_LABEL_WIDE_WITH_DFU_PREREQUISITES: RestrictedLabelWithDfuPrerequisites,
  SOFTWARE_UPDATE_LABEL:                       SoftwareUpdateLabel,
  TENANT_INVITATIONS_LABEL:                    TenantInvitationLabel,
  WIFI_LABEL:                                  WifiLabel,
}

export function SettingLabel({ setting, id }: SettingLabelProps) {
  const Label = setting.labelType ? SettingsLabels[setting.labelType] : PlainLabel
  return <Label setting={setting} id={id} />
}
