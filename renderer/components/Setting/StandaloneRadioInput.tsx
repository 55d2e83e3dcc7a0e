import { sanitizeHtmlId } from '#shared/i18n/text'
import { RadioButton } from '../RadioButton/RadioButton'
import styles from './inputs.module.css'

export interface StandaloneRadioInputProps {
  id: string
  options: readonly { value: string; label: string; description?: string }[]
  value?: string
  onChange: (value: string) => void
  disabled?: boolean
  ariaLabelledBy?: string
  ariaDescribedBy?: string
}

export function StandaloneRadioInput(props: StandaloneRadioInputProps) {
  const { id, options, value, onChange, disabled = false, ariaLabelledBy, ariaDescribedBy } = props
  return (
    <div role="radiogroup" aria-labelledby={ariaLabelledBy} aria-describedby={ariaDescribedBy} className={styles.options}>
      {options.map((option) => {
        const optionId = `${id}-${sanitizeHtmlId(option.value)}`
        return (
          <div key={option.value} className={styles.option}>
            <RadioButton
              id={`${optionId}-radio`}
              name={id}
              checked={option.value === value}
              func={() => onChange(option.value)}
              disabled={disabled}
              ariaLabelledBy={`${optionId}-title`}
            />
            <label htmlFor={`${optionId}-radio`} className={styles.optionTexts} aria-disabled={disabled}>
              <span id={`${optionId}-title`}>{option.label}</span>
              {option.description && <small id={`${optionId}-description`}>{option.description}</small>}
            </label>
          </div>
        )
      })}
    </div>
  )
}
