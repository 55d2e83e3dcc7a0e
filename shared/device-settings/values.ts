import { toBoolean } from '../app-settings/selectors'
import type { CompoundMember, DeviceSettingRecord, UiSetting } from './types'

// Devices send a value in a field for its type, such as `value_bool`, in the general field `value`, or in both. The field
// for its type is the more reliable one.

export type SimpleValue = string | number | boolean

type Values = Pick<UiSetting, 'value' | 'valueBool' | 'valueInt' | 'valueString' | 'valueEnum'>
type Sent = DeviceSettingRecord | CompoundMember

export const valuesOf = (sent: Sent): Values => ({
  value: sent.value ?? undefined,
  valueBool: sent.value_bool ?? undefined,
  valueInt: sent.value_int ?? undefined,
  valueString: sent.value_string ?? undefined,
  valueEnum: sent.value_enum ?? undefined,
})

/** What the functions below read: a setting or a member of one, as the page uses it or as the device service sends it. */
type Readable = Values | Sent | undefined
const typed = (setting: Readable): Values => (setting && 'name' in setting ? valuesOf(setting) : (setting ?? {}))

const isSimple = (value: unknown): value is SimpleValue => typeof value !== 'object' && value != null

export function readFlag(setting: Readable): boolean | undefined {
  const { valueBool, value } = typed(setting)
  return valueBool ?? (isSimple(value) ? toBoolean(value) : undefined)
}

export function readNumber(setting: Readable): number | undefined {
  const { valueInt, valueString, value } = typed(setting)
  const given = valueInt ?? (valueString || value)
  const number = isSimple(given) && given !== '' ? Number(given) : undefined
  return Number.isFinite(number) ? number : undefined
}

export function readText(setting: Readable): string | undefined {
  const { valueEnum, valueString, valueInt, valueBool, value } = typed(setting)
  const text = valueEnum ?? valueString ?? valueInt ?? valueBool ?? (isSimple(value) ? value : undefined)
  return text === undefined ? undefined : String(text)
}

/** A member of a compound setting, if the device lists it. */
export const memberOf = (setting: UiSetting | undefined, name: string): UiSetting | undefined =>
  setting?.valueCompound.find(({ id }) => id === name)

/** Turns an input's value into the type that the setting has on the device. */
export function toSettingType(value: SimpleValue, { meta }: UiSetting): SimpleValue {
  if (meta?.dataType === 'int' && typeof value === 'string') return Number(value)
  if (meta?.dataType === 'bool' && typeof value === 'string') return value === '1' || toBoolean(value)
  return value
}
