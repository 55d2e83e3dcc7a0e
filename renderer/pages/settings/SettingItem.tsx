import { memo, useEffect } from 'react'
import { setApplicationSetting } from '#shared/app-settings/settings'
import { isApplicationSettingId } from '#shared/app-settings/table'
import { SettingChangeSource } from '#shared/constants/settings'
import type { CompoundMember, UiSetting } from '#shared/device-settings/types'
import { readFlag, type SimpleValue } from '#shared/device-settings/values'
import { sanitizeHtmlId } from '#shared/i18n/text'
import { reminderOf, switchReminder } from '#shared/notifications/reminders'
import { classes } from '../../components/classes'
import { isSettingExposed } from '../../device-settings/model'
import { useDeviceId } from '../../devices/device-id'
import { getDeviceSetting } from '../../ocs/requests'
import { changeHandlers, reportFailure, useDeviceSetting } from '../../wishes/wishes'
import { SettingLabel } from './labels/SettingLabel'
import { SettingInput } from './SettingInput'
import styles from './SettingItem.module.css'

export interface SettingItemProps {
  setting: UiSetting
  /** Makes the ids of the row's elements unique if another setting has a similar name. */
  elementId?: string
}

/** One setting of the panel, with its subsettings below it. */
export const SettingItem = memo(function SettingItem(props: SettingItemProps) {
  return props.setting.meta?.storeType === 'ApplicationSettings' ? <ApplicationSettingItem {...props} /> : <DeviceSettingItem {...props} />
})

function ApplicationSettingItem({ setting, ...props }: SettingItemProps) {
  async function change(value: SimpleValue | undefined) {
    if (value === undefined || !isApplicationSettingId(setting.id)) return
    const reminder = reminderOf(setting.id)
    if (reminder) {
      switchReminder(reminder, value === true)
      return
    }
    const { status, errorDesc } = await setApplicationSetting(setting.id, value, SettingChangeSource.User)
    if (!status) reportFailure(setting.id, errorDesc)
  }
  return <SettingRow {...props} setting={setting} handleSettingChange={(value) => void change(value)} />
}

function DeviceSettingItem({ setting: { id }, ...props }: SettingItemProps) {
  const deviceId = useDeviceId()
  const setting = useDeviceSetting(deviceId, id)
  const hasSubsettings = Boolean(setting?.subsettings.length)

  useEffect(() => {
    if (deviceId && hasSubsettings) getDeviceSetting(deviceId, id)
  }, [deviceId, id, hasSubsettings])

  if (!deviceId || !setting) return null
  return <SettingRow {...props} setting={setting} {...changeHandlers(deviceId, id, setting.controlType === 'BUTTON')} />
}

interface SettingRowProps extends SettingItemProps {
  handleSettingChange: (value: SimpleValue | undefined, autoMode?: boolean) => void
  handleCompoundSettingChange?: (members: CompoundMember[]) => void
}

function SettingRow({ setting, elementId = sanitizeHtmlId(setting.id), ...handlers }: SettingRowProps) {
  if (!isSettingExposed(setting)) return null
  const labelId = `setting-label-${elementId}`
  const hasLabel = !setting.hideTitle && setting.labelType !== 'NONE'
  const isOn = setting.meta?.dataType !== 'bool' || readFlag(setting)
  const subsettings = setting.subsettings
    .filter((subsetting) => isOn || !subsetting.manageVisibilityByParentBoolValue)
    .sort((a, b) => a.order - b.order)
  return (
    <>
      <div
        role="group"
        aria-labelledby={hasLabel ? `${labelId}-title` : undefined}
        className={classes(styles.row, (!hasLabel || setting.orientation === 'Vertical') && styles.vertical)}
      >
        {hasLabel && <SettingLabel setting={setting} id={labelId} />}
        <div className={styles.input}>
          <SettingInput
            {...handlers}
            id={`setting-input-${elementId}`}
            setting={setting}
            ariaLabelledBy={hasLabel ? `${labelId}-title` : undefined}
            ariaDescribedBy={hasLabel ? `${labelId}-description` : undefined}
          />
        </div>
      </div>
      {subsettings.length > 0 && (
        <div className={styles.subsettings}>
          {subsettings.map((subsetting) => (
            <SettingItem key={subsetting.id} setting={subsetting} />
          ))}
        </div>
      )}
    </>
  )
}
