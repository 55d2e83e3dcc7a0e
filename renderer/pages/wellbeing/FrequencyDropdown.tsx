import { useTranslation } from 'react-i18next'
import { WELLBEING_FREQUENCY } from '#shared/constants/wellbeing'
import { SearchableDropdown } from '../../components/SearchableDropdown/SearchableDropdown'

const OPTIONS = [
  { minutes: WELLBEING_FREQUENCY.THIRTY_MINUTES, text: 'WELLBEING.HYDRATION.MODAL.FREQUENCY.THIRTY_MINUTES' },
  { minutes: WELLBEING_FREQUENCY.HOURLY, text: 'WELLBEING.HYDRATION.MODAL.FREQUENCY.HOUR' },
  { minutes: WELLBEING_FREQUENCY.THREE_HOURS, text: 'WELLBEING.HYDRATION.MODAL.FREQUENCY.THREE_HOURS' },
]

export interface FrequencyDropdownProps {
  minutes: number
  onChange: (minutes: number) => void
  /** Shown if the stored frequency isn't on the list. */
  placeholder: string
  ariaLabel: string
  disabled?: boolean
}

export function FrequencyDropdown({ minutes, onChange, ...props }: FrequencyDropdownProps) {
  const { t } = useTranslation()
  const options = OPTIONS.map((option) => ({ value: String(option.minutes), label: t(option.text) }))
  return <SearchableDropdown {...props} options={options} value={String(minutes)} onChange={(value) => onChange(Number(value))} />
}
