import { readFile } from 'node:fs/promises'
import { expect, test, vi } from 'vitest'
import { formatDay, formatFullDate, formatMonthDay, formatWeekdayMonthDay } from '../../renderer/i18n/dates'
import { applyMockTransform } from '../../renderer/i18n/pseudo-locales'
import { SETTINGS_TABLE } from '../app-settings/table'
import { setSetting } from '../slices/appSettings'
import { store } from '../store/store'
import { getLanguage, i18n, setLanguage, setupI18n, translate } from './i18n'
import { resolveSupportedLanguage } from './languages'

test('loads the chosen language and its fallbacks only, and switches by code in any spelling', async () => {
  const loaded: string[] = []
  store.dispatch(setSetting({ settingName: 'Language', value: 'fr-ca' }))
  await setupI18n(async (code) => {
    loaded.push(code)
    if (code === 'fr') throw new Error('unreadable')
    if (code === 'en') return JSON.parse(await readFile('renderer/assets/i18n/en.json', 'utf8'))
    return { BUTTONS: { CANCEL: `Cancel in ${code}` } }
  })
  expect(loaded.sort()).toEqual(['en', 'fr', 'fr-ca'])
  expect(translate('BUTTONS.CANCEL')).toBe('Cancel in fr-ca')
  expect(translate('SCHEDULE_OPTIONS.12:00 AM')).toBe('12:00 a.m.')
  expect(translate('NO.SUCH.KEY')).toBe('NO.SUCH.KEY')
  expect(translate('NOTIFICATIONS.SOFTWARE_UPDATE.DESCRIPTION_PUBLIC', { build: '<5&6>' })).toContain('<5&6>')

  const english = new Promise((done) => i18n.on('languageChanged', done))
  expect(setLanguage('EN-GB')).toBeUndefined()
  await english
  expect(translate('BUTTONS.CANCEL')).toBe('Cancel in en-gb')

  expect(setLanguage('xx')).toBe('en')
  expect(getLanguage()).toBe('en-gb')
})

test.each([
  ['en-US', 'en'],
  ['en-GB', 'en-GB'],
  ['fr-CA', 'fr-ca'],
  ['pt-PT', 'pt'],
  ['es-MX', 'es'],
  ['zh-TW', 'zh-tw'],
  ['zh-HK', 'en'],
  ['', 'en'],
])('the locale %j of the system gives %s', (locale, language) => {
  expect(resolveSupportedLanguage(locale, SETTINGS_TABLE.Language.possibleValues)).toBe(language)
})

test.each([
  ['Hello, world!', '¤¤¤¤¤, ¤¤¤¤¤!', '‡ Hello, world!tðk ‡'],
  ['Åland  Islands', '¤¤¤¤Å  ¤¤¤¤¤¤¤', '‡ Åland  Islandstðk ‡'],
  ['Redial (mobile only)', '¤¤¤¤¤¤ ¤¤¤¤¤¤( ¤¤¤¤)', '‡ Redial (mobile only)tðk ‡'],
  ['v{{version}} <bold>now</bold>.', '¤{{version}} <bold>¤¤¤</bold>.', '‡ v{{version}} <bold>now</bold>.tðk ‡'],
  [' — ', ' — ', '‡  — tðk ‡'],
  ['', '', ''],
])('%j in the test languages', (english, masked, marked) => {
  expect(applyMockTransform(english, 'mock-blargon7')).toBe(masked)
  expect(applyMockTransform(english, 'mock-klingon')).toBe(marked)
  expect(applyMockTransform(english, 'de')).toBe(english)
})

test('dates have English forms, marked ones in the test languages, and the platform’s elsewhere', () => {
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
])('the day %j of a certificate in %s', (text, code, shown) => {
  vi.stubEnv('TZ', 'America/Los_Angeles')
  expect(formatDay(text, code)).toBe(shown)
})
