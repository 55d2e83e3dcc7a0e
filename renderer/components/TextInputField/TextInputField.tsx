import { type Ref, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../Button/Button'
import { classes } from '../classes'
import { SvgPasswordEye, SvgPasswordHideEye } from '../Icons/Icons'
import { useFixedId } from '../useFixedId'
import styles from './TextInputField.module.css'

export interface TextInputFieldProps {
  editText: string
  /** submitted is true when the apply button reports the text, false on every edit. */
  onChange: (text: string, submitted: boolean) => void
  inputRef?: Ref<HTMLInputElement>
  id?: string
  /** Label of the apply button; without it there is none. */
  submitText?: string
  placeholder?: string
  /** A password field, masked at first. */
  hideInput?: boolean
  className?: string
  autoComplete?: string
  disabled?: boolean
  invalid?: boolean
  maxLength?: number
  ariaLabel?: string
  ariaLabelledBy?: string
  ariaDescribedBy?: string
}

export function TextInputField(props: TextInputFieldProps) {
  const { editText, onChange, inputRef, id, submitText, placeholder, hideInput = false, className, autoComplete, disabled, invalid } = props
  const { t } = useTranslation()
  const [masked, setMasked] = useState(hideInput)
  const eyeId = useFixedId('password-visibility-toggle', id)

  return (
    <span className={classes(styles.field, className)}>
      <span className={styles.box}>
        <input
          ref={inputRef}
          id={id}
          className={classes('textfield-input', styles.input, hideInput && styles.withEye)}
          type={masked ? 'password' : 'text'}
          value={editText}
          placeholder={placeholder}
          autoComplete={autoComplete}
          disabled={disabled}
          maxLength={props.maxLength}
          aria-invalid={invalid || undefined}
          aria-label={props.ariaLabel}
          aria-labelledby={props.ariaLabelledBy}
          aria-describedby={props.ariaDescribedBy}
          onChange={(event) => onChange(event.target.value, false)}
        />
        {hideInput && (
          <button
            type="button"
            id={eyeId}
            className={styles.eye}
            disabled={disabled}
            aria-label={t(`DeviceSettings.ADMIN_PASSWORD.${masked ? 'SHOW_PASSWORD' : 'HIDE_PASSWORD'}`)}
            onClick={() => setMasked(!masked)}
          >
            {masked ? <SvgPasswordHideEye /> : <SvgPasswordEye />}
          </button>
        )}
      </span>
      {submitText && (
        <Button id={`${id}-apply`} disabled={disabled} onClick={() => onChange(editText, true)}>
          {submitText}
        </Button>
      )}
    </span>
  )
}
