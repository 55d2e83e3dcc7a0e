import { type ChangeEventHandler, useId } from 'react'
import { classes } from '../classes'
import { SvgCheckmark } from '../Icons/Icons'
import styles from './CheckBox.module.css'

export interface CheckBoxProps {
  id?: string
  func: ChangeEventHandler<HTMLInputElement>
  checked: boolean
  disabled?: boolean
  /** Cannot be changed, but keeps its normal colours. */
  readOnly?: boolean
  label?: string
  ariaLabel?: string
  ariaLabelledBy?: string
}

export function CheckBox({ id, func, checked, disabled = false, readOnly = false, label, ariaLabel, ariaLabelledBy }: CheckBoxProps) {
  const ownId = useId()
  const locked = disabled || readOnly
  return (
    <span className={classes(styles.checkBox, disabled && styles.disabled)} onClick={(event) => event.stopPropagation()}>
      <input
        type="checkbox"
        id={id ?? ownId}
        checked={checked}
        disabled={locked}
        aria-disabled={locked}
        aria-label={ariaLabel}
        aria-labelledby={ariaLabelledBy}
        onChange={func}
      />
      <span className={styles.box} aria-hidden>
        {checked && <SvgCheckmark strokeWidth={2} />}
      </span>
      {label && <label htmlFor={id ?? ownId}>{label}</label>}
    </span>
  )
}
