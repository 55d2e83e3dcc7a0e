import { toBoolean } from '../app-settings/selectors'
import type { UiSetting } from './types'

// Devices give a value in a field of its type, in the general field, or in both; the typed field is the better one.

export type SimpleValue = string | number | boolean

const isSimple = (value: unknown): value is SimpleValue => typeof value !== 'object' && value != null

export function readFlag({ valueBool, value }: UiSetting): boolean | undefined {
  return valueBool ?? (isSimple(value) ? toBoolean(value) : undefined)
}

export function readNumber({ valueInt, valueString, value }: UiSetting): number | undefined {
  const typed = valueInt ?? (valueString || value)
  const number = isSimple(typed) && typed !== '' ? Number(typed) : undefined
  return Number.isFinite(number) ? number : undefined
}

export function readText({ valueEnum, valueString, valueInt, valueBool, value }: UiSetting): string | undefined {
  const text = valueEnum ?? valueString ?? valueInt ?? valueBool ?? (isSimple(value) ? value : undefined)
  return text === undefined ? undefined : String(text)
}

/** The value in the type that the setting has on the device, whatever its input works with. */
export function toSettingType(value: SimpleValue, { meta }: UiSetting): SimpleValue {
  if (meta?.dataType === 'int' && typeof value === 'string') return Number(value)
  if (meta?.dataType === 'bool' && typeof value === 'string') return value === '1' || toBoolean(value)
  return value
}
