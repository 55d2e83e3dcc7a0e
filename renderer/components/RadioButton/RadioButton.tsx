import type { ChangeEventHandler, KeyboardEvent } from 'react'
import { classes } from '../classes'
import { useFixedId } from '../useFixedId'
import styles from './RadioButton.module.css'

export interface RadioButtonProps {
  id?: string
  func: ChangeEventHandler<HTMLInputElement>
  checked: boolean
  disabled?: boolean
  /** Text colour of the control. */
  color?: string
  className?: string
  ariaLabelledBy?: string
  /** Takes precedence over ariaLabelledBy. */
  ariaLabel?: string
  /** Group name. */
  name?: string
  /** Takes over the arrow keys, which otherwise move through the group. */
  onArrowKey?: (direction: 'up' | 'down') => void
  inTabOrder?: boolean
}

const DIRECTIONS: Record<string, 'up' | 'down'> = { ArrowUp: 'up', ArrowLeft: 'up', ArrowDown: 'down', ArrowRight: 'down' }

export function RadioButton(props: RadioButtonProps) {
  const { id, func, checked, disabled = false, color, className, ariaLabelledBy, ariaLabel, name, onArrowKey, inTabOrder = true } = props
  const pictureId = useFixedId(checked ? 'checked-custom-radio' : 'unchecked-custom-radio', id)

  function handleArrows(event: KeyboardEvent) {
    const direction = DIRECTIONS[event.key]
    if (disabled || !onArrowKey || !direction) return
    event.preventDefault()
    onArrowKey(direction)
  }

  return (
    <label
      className={classes(styles.radioButton, disabled && styles.disabled, className)}
      style={{ color }}
      aria-label={ariaLabel}
      onClick={(event) => event.stopPropagation()}
    >
      <input
        type="radio"
        id={id}
        name={name}
        checked={checked}
        disabled={disabled}
        tabIndex={disabled || !inTabOrder ? -1 : 0}
        aria-checked={checked}
        aria-label={ariaLabel}
        aria-labelledby={ariaLabel ? undefined : ariaLabelledBy}
        onChange={func}
        onKeyDown={handleArrows}
      />
      <svg id={pictureId} viewBox="0 0 18 18" width="20" height="20" aria-hidden>
        <circle cx="9" cy="9" r="8.55" strokeWidth="0.9" fill="none" />
        {checked && <circle cx="9" cy="9" r="5.4" className={styles.dot} />}
      </svg>
    </label>
  )
}
