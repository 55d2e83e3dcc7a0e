import { expect, it } from 'vitest'
import type { SettingDefinition } from '#shared/device-settings/types'
import en from '../assets/i18n/en.json'
import { settingsCategories } from './catalogue'
import { namesOf } from './definitions'

const texts: Record<string, object> = en.DeviceSettings
const definitions: SettingDefinition[] = settingsCategories.flatMap(({ settings }) =>
  settings.flatMap((setting) => [setting, ...(setting.subsettings ?? [])]),
)

// This setting is called like a product, which has the same name in every language, and so needs no text.
const NAMED_BY_THE_SERVICE = ['Bisto']

it('has a text for the name of every setting that is shown with a title', () => {
  const nameless = definitions
    .filter(({ id, alias, hideTitle }) => !hideTitle && !('name' in (texts[alias ?? id] ?? {})))
    .map(({ id }) => id)
  expect(nameless).toEqual(NAMED_BY_THE_SERVICE)
})

it('has a text for every warning and link', () => {
  const find = (key: string) => key.split('.').reduce<unknown>((node, part) => (node as Record<string, unknown>)?.[part], en)
  const keys = definitions.flatMap(({ warningMessageKey, additionalInfo }) => [warningMessageKey, additionalInfo?.linkText])
  expect(keys.filter((key) => key !== undefined && find(key) === undefined)).toEqual([])
})

it('lists no setting twice in a category', () => {
  for (const { category, settings } of settingsCategories) {
    const names = settings.flatMap(namesOf)
    expect(names, category).toEqual([...new Set(names)])
  }
})
