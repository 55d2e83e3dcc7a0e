import type { SettingDefinition } from '#shared/device-settings/types'
import { settingsCategories } from './catalogue'

export const namesOf = ({ id, alias }: SettingDefinition): string[] => (alias === undefined ? [id] : [id, alias])

/** Finds a definition under either of its names; of a name defined twice, the later one. */
export const indexByName = (definitions: readonly SettingDefinition[]): ReadonlyMap<string, SettingDefinition> =>
  new Map(definitions.flatMap((definition) => namesOf(definition).map((name) => [name, definition] as const)))

/** Every setting and subsetting of the catalogue by its name. */
export const settingDefinitions = indexByName(
  settingsCategories.flatMap(({ settings }) => settings.flatMap((setting) => [setting, ...(setting.subsettings ?? [])])),
)
