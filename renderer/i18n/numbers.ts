import { sanitizeLanguage } from '#shared/i18n/languages'

/** 50 as "50%", which many languages write with a blank. */
export const formatPercent = (percent: number, code: string): string =>
  new Intl.NumberFormat(sanitizeLanguage(code), { style: 'percent' }).format(percent / 100)
