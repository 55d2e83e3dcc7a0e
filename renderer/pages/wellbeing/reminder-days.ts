import type { i18n } from 'i18next'
import { sanitizeLanguage } from '#shared/i18n/languages'
import { ALL_DAYS, DayOfWeek, isSameSet, WEEKDAYS } from './reminder-draft'

/** The days of a reminder as a text, or undefined if it comes every day. `weekdays` is the text for Monday to Friday. */
export function listDays(days: readonly number[], { t, language }: i18n, weekdays: string): string | undefined {
  if (days.length === 0 || isSameSet(days, ALL_DAYS)) return undefined
  if (isSameSet(days, WEEKDAYS)) return weekdays
  const names = ALL_DAYS.filter((day) => days.includes(day)).map((day) => t(`SCHEDULE_OPTIONS.${DayOfWeek[day]}`))
  return new Intl.ListFormat(sanitizeLanguage(language), { style: 'narrow' }).format(names)
}
