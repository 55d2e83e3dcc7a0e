import { sanitizeLanguage } from '#shared/i18n/languages'

/** A moment as local date and time, "Jan 2, 2027, 1:05 pm", or undefined if it isn't a valid date. */
export function formatDateTime(moment: string | number | undefined, language: string): string | undefined {
  const date = new Date(moment ?? NaN)
  if (Number.isNaN(date.getTime())) return undefined
  const text = new Intl.DateTimeFormat(sanitizeLanguage(language), { dateStyle: 'medium', timeStyle: 'short' }).format(date)
  return text.replace(/[AP]M$/, (half) => half.toLowerCase())
}
