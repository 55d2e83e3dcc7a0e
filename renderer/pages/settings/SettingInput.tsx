import { useTranslation } from 'react-i18next'
import type { CompoundMember, UiSetting } from '#shared/device-settings/types'
import { classes } from '../../components/classes'
import { SvgLock } from '../../components/Icons/Icons'
import { Tooltip } from '../../components/Tooltip/Tooltip'
import { isManaged, useSettingDisabled } from './lock'
import { SettingsComponents } from './setting-inputs'
import type { SimpleValue } from './values'
import styles from './SettingItem.module.css'

export interface SettingInputOwnProps {
  id: string
  setting: UiSetting
  handleSettingChange: (value: SimpleValue | undefined, autoMode?: boolean) => void
  handleCompoundSettingChange?: (members: CompoundMember[]) => void
  ariaLabelledBy?: string
  ariaDescribedBy?: string
}

/** The input that fits the setting, in rows, dialogs and the camera's controls alike. */
export function SettingInput(props: SettingInputOwnProps) {
  const { id, setting, handleSettingChange, handleCompoundSettingChange } = props
  const { t } = useTranslation()
  const disabled = useSettingDisabled(setting)
  const Input = setting.controlType && SettingsComponents[setting.controlType]
  if (!Input || typeof Input === 'string' || setting.meta?.hidden) return null

  const isLockedByPolicy = setting.meta?.disabled && isManaged(setting)
  const noteId = `${id}-tooltip-description`
  const isWritable = setting.meta?.writable === true
  const input = (
    <Input
      id={id}
      setting={setting}
      handleSettingChange={(value, autoMode) => {
        if (isWritable && (value !== undefined || autoMode !== undefined)) handleSettingChange(value, autoMode)
      }}
      compoundChangeCallback={(members) => {
        if (isWritable && members.length > 0) handleCompoundSettingChange?.(members)
      }}
      disabled={disabled}
      ariaLabelledBy={props.ariaLabelledBy}
      ariaDescribedBy={classes(props.ariaDescribedBy, isLockedByPolicy && noteId)}
    />
  )
  if (!isLockedByPolicy) return input
  return (
    <>
      {input}
      <span id={noteId} className="visually-hidden">
        {t('SETTINGS_TABS.TOOLTIP_MANAGED_BY_IT')}
      </span>
      <Tooltip content={t('SETTINGS_TABS.TOOLTIP_MANAGED_BY_IT')} placement="bottom-left" usePortal>
        <SvgLock role="img" aria-label={t('LOCKED')} className={styles.lock} />
      </Tooltip>
    </>
  )
}
