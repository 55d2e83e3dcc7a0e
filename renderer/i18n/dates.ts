import { sanitizeLanguage } from '#shared/i18n/languages'
import { capitalizeFirstLetter } from '#shared/i18n/text'
import { applyMockTransform } from './pseudo-locales'

type Fields = Intl.DateTimeFormatOptions

const engineLanguage = (): string => new Intl.DateTimeFormat().resolvedOptions().locale

const ORDINAL_SUFFIXES: Partial<Record<Intl.LDMLPluralRule, string>> = { one: 'st', two: 'nd', few: 'rd' }
const ordinalRules = new Intl.PluralRules('en', { type: 'ordinal' })
const ordinal = (day: number): string => `${day}${ORDINAL_SUFFIXES[ordinalRules.select(day)] ?? 'th'}`

const english = (date: Date, fields: Fields): string => new Intl.DateTimeFormat('en-US', fields).format(date)

/** Formats a date as `inEnglish` does for English, and as the platform does for other languages. */
function format(date: Date, code: string, inEnglish: () => string, fields: Fields): string {
  const language = sanitizeLanguage(code)
  if (language.startsWith('en')) return applyMockTransform(inEnglish(), code)
  return new Intl.DateTimeFormat(language, fields).format(date)
}

/** "Mon, Jan. 6th 2025" */
export const formatFullDate = (date: Date, code = engineLanguage()): string =>
  capitalizeFirstLetter(
    format(
      date,
      code,
      () =>
        `${english(date, { weekday: 'short' })}, ${english(date, { month: 'short' })}. ${ordinal(date.getDate())} ${date.getFullYear()}`,
      { weekday: 'long', month: 'long', day: 'numeric', year: 'numeric' },
    ),
  )

/** "Monday, January 6th" */
export const formatWeekdayMonthDay = (date: Date, code = engineLanguage()): string =>
  capitalizeFirstLetter(
    format(date, code, () => `${english(date, { weekday: 'long' })}, ${monthDay(date)}`, {
      weekday: 'long',
      month: 'long',
      day: 'numeric',
    }),
  )

/** "January 6th" */
export const formatMonthDay = (date: Date, code = engineLanguage()): string =>
  format(date, code, () => monthDay(date), { month: 'long', day: 'numeric' })

/** "2031-03-31" as "Mar 31, 2031", the same day in every time zone. Any other text stays as it is. */
export function formatDay(text: string, code = engineLanguage()): string {
  const date = new Date(text)
  if (!/^\d{4}-\d\d-\d\d$/.test(text) || Number.isNaN(date.getTime())) return text
  return new Intl.DateTimeFormat(sanitizeLanguage(code), { dateStyle: 'medium', timeZone: 'UTC' }).format(date)
}

const monthDay = (date: Date): string => `${english(date, { month: 'long' })} ${ordinal(date.getDate())}`
