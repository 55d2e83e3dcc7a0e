import { sanitizeLanguage } from '#shared/i18n/languages'

/** A moment as local date and time, or undefined if it isn't a valid date. */
export function formatDateTime(moment: string | number | undefined, language: string): string | undefined {
  const date = new Date(moment ?? NaN)
  if (Number.isNaN(date.getTime())) return undefined
  return new Intl.DateTimeFormat(sanitizeLanguage(language), { dateStyle: 'medium', timeStyle: 'short' }).format(date)
}
