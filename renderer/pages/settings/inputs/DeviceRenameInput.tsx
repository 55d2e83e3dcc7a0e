import { useRef, useState, type FocusEvent, type KeyboardEvent } from 'react'
import { flushSync } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { selectProductName } from '#shared/devices/selectors'
import { SvgCancel } from '../../../components/Icons/Icons'
import { Tooltip } from '../../../components/Tooltip/Tooltip'
import { useAppSelector } from '../../../state'
import { useDeviceId } from '../device-id'
import type { SettingInputProps } from '../input'
import styles from './inputs.module.css'

const NAME_LENGTH = 30
/** Carried by the button that restores the device's defaults, its name included. */
const DEFAULTS_BUTTON = '[data-device-defaults-action]'

/** Renames the device when the user leaves the field or presses Enter; Escape brings the name back. */
export function DeviceRenameInput(props: SettingInputProps<string>) {
  const { id, setting, internalState, changeCallback, disabled, ariaLabelledBy, ariaDescribedBy } = props
  const { t } = useTranslation()
  const deviceId = useDeviceId()
  const productName = useAppSelector((state) => selectProductName(state, deviceId))
  const name = internalState || productName
  const [typed, setTyped] = useState<string>()
  const group = useRef<HTMLSpanElement>(null)
  const [isEditing, setIsEditing] = useState(false)

  const isMember = setting.meta?.isMetaParam === true
  const wanted = typed?.trim()
  const isNewName = Boolean(wanted) && wanted !== name && (setting.regexPattern?.test(wanted!) ?? true)

  function handleTyping(text: string) {
    setTyped(text)
    if (isMember) changeCallback(text)
  }

  function finish(change?: string) {
    if (change !== undefined) changeCallback(change)
    setTyped(undefined)
    setIsEditing(false)
  }
  const revert = () => finish(isMember ? name : undefined)

  function handleKeyDown({ key, currentTarget }: KeyboardEvent<HTMLInputElement>) {
    if (key === 'Enter' && isNewName) currentTarget.blur()
    if (key !== 'Escape') return
    // Leaving the field then finds nothing to rename.
    flushSync(revert)
    currentTarget.blur()
  }

  function handleBlur({ relatedTarget }: FocusEvent) {
    if (group.current?.contains(relatedTarget)) return
    if (isNewName && !relatedTarget?.closest(DEFAULTS_BUTTON)) finish(wanted)
    else revert()
  }

  return (
    <span ref={group} className={styles.rename} onBlur={handleBlur}>
      <input
        id={id}
        className={styles.renameField}
        value={typed ?? name}
        placeholder={name}
        minLength={1}
        maxLength={NAME_LENGTH}
        disabled={disabled}
        aria-labelledby={ariaLabelledBy}
        aria-describedby={ariaDescribedBy}
        onChange={(event) => handleTyping(event.target.value)}
        onFocus={() => setIsEditing(true)}
        onKeyDown={handleKeyDown}
      />
      {isEditing && (
        <Tooltip content={t('BUTTONS.CANCEL')} usePortal>
          <button
            type="button"
            id={`${id}-cancel-rename`}
            className={styles.cancelRename}
            aria-label={t('BUTTONS.CANCEL')}
            onPointerDown={(event) => event.preventDefault()}
            onClick={() => finish('')}
          >
            <SvgCancel />
          </button>
        </Tooltip>
      )}
    </span>
  )
}
