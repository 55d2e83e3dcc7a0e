import type { ChangeEventHandler, KeyboardEvent } from 'react'
import { useTranslation } from 'react-i18next'
import styles from './ToggleSwitch.module.css'

export interface ToggleSwitchProps {
  id?: string
  /** Called with the change event of the native check box; its checked flag is the new state. */
  func: ChangeEventHandler<HTMLInputElement>
  checked: boolean
  disabled?: boolean
  ariaLabel?: string
  ariaLabelledBy?: string
  ariaDescribedBy?: string
  testId?: string
}

function toggleOnEnter(event: KeyboardEvent<HTMLInputElement>) {
  if (event.key === 'Enter') {
    event.preventDefault()
    event.currentTarget.click()
  }
  if (event.key === 'Enter' || event.key === ' ') event.stopPropagation()
}

export function ToggleSwitch({
  id,
  func,
  checked,
  disabled = false,
  ariaLabel,
  ariaLabelledBy,
  ariaDescribedBy,
  testId,
}: ToggleSwitchProps) {
  const { t } = useTranslation()
  return (
    <span className={styles.switch} onClick={(event) => event.stopPropagation()}>
      <input
        type="checkbox"
        role="switch"
        id={id}
        checked={checked}
        disabled={disabled}
        tabIndex={disabled ? -1 : 0}
        aria-checked={checked}
        aria-disabled={disabled}
        aria-label={ariaLabel}
        aria-labelledby={ariaLabelledBy}
        aria-describedby={ariaDescribedBy}
        data-testid={testId}
        onChange={func}
        onKeyDown={disabled ? undefined : toggleOnEnter}
      />
      <span className={styles.track} aria-hidden />
      <span id={`${id ?? 'toggle'}-live`} className="visually-hidden" role="status" aria-live="polite" aria-atomic>
        {t(checked ? 'GENERAL.ON' : 'GENERAL.OFF')}
      </span>
    </span>
  )
}
