import { readFile } from 'node:fs/promises'
import { expect, test } from 'vitest'
import { SETTINGS_TABLE } from '../app-settings/table'
import { setSetting } from '../slices/appSettings'
import { store } from '../store/store'
import { getLanguage, i18n, setLanguage, setupI18n, translate } from './i18n'
import { resolveSupportedLanguage } from './languages'

test('only the chosen language and its fallbacks are loaded, and a language’s code may have capitals', async () => {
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
