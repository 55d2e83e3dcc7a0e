import { expect, test, vi } from 'vitest'
import { formatDay, formatFullDate, formatMonthDay, formatWeekdayMonthDay } from './dates'

test('English dates have a form of their own, also in the test languages, while other languages follow the platform', () => {
  const date = new Date(2025, 0, 22)
  expect(formatFullDate(date, 'en-GB')).toBe('Wed, Jan. 22nd 2025')
  expect(formatFullDate(date, 'mock-klingon')).toBe('‡ Wed, Jan. 22nd 2025tðk ‡')
  expect(formatFullDate(date, 'fr')).toBe('Mercredi 22 janvier 2025')
  expect(formatWeekdayMonthDay(date, 'en')).toBe('Wednesday, January 22nd')
  expect(formatMonthDay(date, 'fr')).toBe('22 janvier')
  expect(formatMonthDay(new Date(2025, 0, 11), 'en')).toBe('January 11th')
})

test.each([
  ['2031-03-31', 'en', 'Mar 31, 2031'],
  ['2031-03-31', 'de', '31.03.2031'],
  ['2031-13-45', 'de', '2031-13-45'],
  ['31 March 2031', 'de', '31 March 2031'],
  ['', 'de', ''],
])('a certificate’s last day %j is shown in the language %s', (text, code, shown) => {
  vi.stubEnv('TZ', 'America/Los_Angeles')
  expect(formatDay(text, code)).toBe(shown)
})
