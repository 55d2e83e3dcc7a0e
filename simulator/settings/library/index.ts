import type { Setting, SettingValue } from '../setting'
import { cameraSettings } from './camera'
import { headsetSettings } from './headset'
import { monitorSettings } from './monitor'
import { roomSettings } from './room'

const library = new Map(
  [...headsetSettings, ...cameraSettings, ...monitorSettings, ...roomSettings].map((setting) => [setting.name, setting]),
)

export const allSettingNames = [...library.keys()]

/** Copies settings from the library for a device. `values` replaces their default values. */
export function take(names: readonly string[], values: Record<string, SettingValue> = {}): Setting[] {
  return names.map((name) => {
    const found = library.get(name)
    if (!found) throw new Error(`The library has no setting "${name}"`)
    const setting = structuredClone(found)
    for (const part of [setting, ...(setting.members ?? [])]) {
      const value = values[part.name]
      if (value !== undefined) part.value = part.defaultValue = value
    }
    return setting
  })
}

/** Copies of settings that the settings page doesn't show. */
export const hidden = (settings: Setting[]): Setting[] => settings.map((setting) => ({ ...setting, hidden: true }))
