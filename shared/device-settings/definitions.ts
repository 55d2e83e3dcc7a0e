import { settingsCategories } from './catalogue'
import type { SettingDefinition } from './types'

const definitions = settingsCategories.flatMap(({ settings }) =>
  settings.flatMap((setting) => [setting, ...(setting.subsettings ?? [])]),
)

export const namesOf = ({ id, alias }: SettingDefinition): string[] => (alias === undefined ? [id] : [id, alias])

/** The definition of every setting and subsetting by its name; of a name defined twice, the later one. */
export const settingDefinitions: ReadonlyMap<string, SettingDefinition> = new Map(
  definitions.flatMap((definition) => namesOf(definition).map((name) => [name, definition] as const)),
)
