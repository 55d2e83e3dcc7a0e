import { weakMapMemoize } from '@reduxjs/toolkit'
import { selectCategorizedDeviceSettingsMetadata } from '#shared/device-settings/selectors'
import type { SettingCategory } from '#shared/device-settings/types'
import { sanitizeHtmlId } from '#shared/i18n/text'
import type { RootState } from '#shared/store/store'
import { hasInput } from './SettingItem'

const withInputs = weakMapMemoize((categories: readonly SettingCategory[]): readonly SettingCategory[] =>
  categories
    .map((category) => ({ ...category, settings: category.settings.filter(hasInput) }))
    .filter(({ settings }) => settings.length > 0),
)

/** What the settings panel shows of a device; without a category the device has no settings tab. */
export const selectDeviceSettingsCategories = (state: RootState, deviceId: string | null) =>
  withInputs(selectCategorizedDeviceSettingsMetadata(state, deviceId))

/** Element ids made from names. Names may repeat or differ only in signs; the place in the catalogue tells those apart. */
export function distinctIds(items: readonly { name: string; order: number }[]): string[] {
  const taken = new Set<string>()
  return items.map(({ name, order }) => {
    const plain = sanitizeHtmlId(name)
    const id = taken.has(plain) ? `${plain}-${order}` : plain
    taken.add(id)
    return id
  })
}
