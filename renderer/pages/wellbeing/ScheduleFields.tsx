import { useTranslation } from 'react-i18next'
import { DualRange } from '../../components/DualRange/DualRange'
import { useHourLabel } from '../../components/DualRange/hour-labels'
import { FrequencyDropdown } from './FrequencyDropdown'
import { ALL_DAYS, DayOfWeek, DAYS_OF_TAB, type FrequencyTab, type ReminderDraft } from './reminder-draft'
import styles from './ScheduleFields.module.css'

const TABS: { tab: FrequencyTab; text: string }[] = [
  { tab: 'WEEKDAY', text: 'WELLBEING.WEEKDAYS_SHORT' },
  { tab: 'EVERYDAY', text: 'WELLBEING.EVERY_DAY' },
  { tab: 'CUSTOM', text: 'WELLBEING.CUSTOM' },
]

const DAY_NAMES = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

export interface ScheduleFieldsProps {
  draft: ReminderDraft
  change: (changes: Partial<ReminderDraft>) => void
}

/** The days, the frequency and the hours of a reminder. */
export function ScheduleFields({ draft, change }: ScheduleFieldsProps) {
  const { t } = useTranslation()
  const hourLabel = useHourLabel()
  const { enabled, frequency, frequencyTab, selectedDays, fromRange, toRange } = draft
  const name = t('WELLBEING.FREQUENCY')

  const toggleDay = (day: DayOfWeek) =>
    change({ selectedDays: selectedDays.includes(day) ? selectedDays.filter((other) => other !== day) : [...selectedDays, day] })

  return (
    <section
      className={styles.section}
      aria-label={enabled ? name : `${name} ${t('WELLBEING.SECTION_DISABLED')}`}
      aria-disabled={!enabled || undefined}
    >
      <div className={styles.fields} inert={!enabled}>
        <h3>{name}</h3>
        <p className="visually-hidden">{t('WELLBEING.CHOOSE_DAYS')}</p>
        <div className={styles.tabs}>
          {TABS.map(({ tab, text }) => (
            <button
              key={tab}
              type="button"
              className={styles.choice}
              aria-pressed={tab === frequencyTab}
              onClick={() => change({ frequencyTab: tab, selectedDays: DAYS_OF_TAB[tab] })}
            >
              {t(text)}
            </button>
          ))}
        </div>
        <FrequencyDropdown
          minutes={frequency}
          placeholder={t('WELLBEING.HYDRATION.MODAL.FREQUENCY.HOUR')}
          ariaLabel={name}
          disabled={!enabled}
          onChange={(minutes) => change({ frequency: minutes })}
        />
        <p role="status" className="visually-hidden">
          {enabled && frequencyTab === 'CUSTOM' && t('WELLBEING.CUSTOM_DAYS_AVAILABLE')}
        </p>
        {enabled && frequencyTab === 'CUSTOM' && (
          <div className={styles.days}>
            {ALL_DAYS.map((day) => (
              <button
                key={day}
                type="button"
                className={styles.choice}
                aria-pressed={selectedDays.includes(day)}
                onClick={() => toggleDay(day)}
              >
                <span aria-hidden>{t(`SCHEDULE_OPTIONS.${DayOfWeek[day]}`)}</span>
                <span className="visually-hidden">{t(`SCHEDULE_OPTIONS.${DAY_NAMES[day]}`)}</span>
              </button>
            ))}
          </div>
        )}
        <div className={styles.hours}>
          <p>
            {t('WELLBEING.HYDRATION.MODAL.FROM')} <strong>{hourLabel(fromRange, 0)}</strong> {t('WELLBEING.HYDRATION.MODAL.TO')}{' '}
            <strong>{hourLabel(toRange, 0)}</strong>
          </p>
          <DualRange
            min={0}
            max={24}
            lower={fromRange}
            upper={toRange}
            hideLabels
            disabled={!enabled}
            changeValue={(which, value) => change(which === 'lower' ? { fromRange: value } : { toRange: value })}
          />
        </div>
      </div>
    </section>
  )
}
