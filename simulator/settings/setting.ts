import type { CompoundMember, CompoundMemberMeta, DeviceSettingMeta, DeviceSettingRecord } from '#shared/ocs/messages'
import type { Format } from './formats'

export type SettingValue = string | number | boolean | unknown[]
export type SettingType = 'bool' | 'int' | 'enum' | 'string' | 'struct_array' | 'compound'

export interface SettingOptions {
  readOnly?: boolean
  /** Left out of the settings page, though requests for it are answered. */
  hidden?: boolean
  disabled?: boolean
  /** Whether clients can write the value but not read it, as with actions and passwords. */
  writeOnly?: boolean
  /** Whether its members must be written with the names of their types. */
  typed?: boolean
  /** Whether clients hear of a change only after a write of this setting, or when they read it. */
  quiet?: boolean
  /** Left out when a client asks for all settings. The value must be asked for by name. */
  onDemand?: boolean
  /** How long the device is busy with a write before it answers. */
  takesMs?: number
  format?: Format
  /** Whether the device regulates the value by itself. Undefined for settings that can't do so. */
  autoMode?: boolean
  statuses?: string[]
}

/** A setting of a simulated device, or a member of a compound setting. */
export interface Setting extends SettingOptions {
  name: string
  type: SettingType
  value: SettingValue | null
  defaultValue: SettingValue | null
  possibleValues?: string[]
  range?: { min: number; max: number; step: number }
  members?: Setting[]
}

const setting = (name: string, type: SettingType, value: SettingValue | null, options: Partial<Setting> = {}): Setting => ({
  name,
  type,
  value,
  defaultValue: value,
  ...options,
})

export const toggle = (name: string, value: boolean, options?: SettingOptions) => setting(name, 'bool', value, options)

export const text = (name: string, value = '', options?: SettingOptions) => setting(name, 'string', value, options)

export const address = (name: string, options?: SettingOptions) => text(name, '', { format: 'address', ...options })

export const choice = (name: string, possibleValues: string[], value: string, options?: SettingOptions) =>
  setting(name, 'enum', value, { possibleValues, ...options })

export const range = (name: string, value: number, [min, max, step = 1]: [number, number, number?], options?: SettingOptions) =>
  setting(name, 'int', value, { range: { min, max, step }, ...options })

export const list = (name: string, value: unknown[], options?: SettingOptions) =>
  setting(name, 'struct_array', value, { readOnly: true, ...options })

/** Something that a device does when true is written, such as a restart. */
export const action = (name: string, options?: SettingOptions) => setting(name, 'bool', null, { writeOnly: true, ...options })

export const compound = (name: string, members: Setting[], options?: SettingOptions) =>
  setting(name, 'compound', null, { members, ...options })

const typedValues = ({ type, writeOnly, value: kept }: Setting) => {
  const value = writeOnly ? null : kept
  return {
    value,
    value_bool: type === 'bool' ? (value as boolean | null) : null,
    value_int: type === 'int' ? (value as number | null) : null,
    value_string: type === 'string' ? (value as string | null) : null,
    value_enum: type === 'enum' ? (value as string | null) : null,
  }
}

const limits = ({ defaultValue, possibleValues, range }: Setting) => ({
  default_value: defaultValue,
  possible_values: possibleValues ?? null,
  range_min: range?.min ?? null,
  range_max: range?.max ?? null,
  range_step: range?.step ?? null,
})

const toMember = (member: Setting): CompoundMember => ({ name: member.name, type: member.type, ...typedValues(member) })

const toMemberMeta = (member: Setting): CompoundMemberMeta => ({
  name: member.name,
  type: member.type,
  ...limits(member),
  is_readable: !member.writeOnly,
  is_writable: !member.readOnly,
  is_action: false,
})

export const toMeta = (setting: Setting): DeviceSettingMeta => ({
  type: setting.type,
  ...limits(setting),
  default_int_value: setting.type === 'int' ? (setting.defaultValue as number | null) : null,
  auto_supported: setting.autoMode !== undefined,
  visible: !setting.hidden,
  read_only: setting.readOnly ?? false,
  enabled: !setting.disabled,
  compound: setting.members?.map(toMemberMeta) ?? null,
  statuses: setting.statuses ?? [],
})

export const toRecord = (setting: Setting): DeviceSettingRecord => ({
  name: setting.name,
  ...typedValues(setting),
  value_compound: setting.members?.map(toMember) ?? null,
  value_struct_array: setting.type === 'struct_array' ? (setting.value as unknown[]) : null,
  default_struct_array_value: null,
  auto_mode: setting.autoMode ?? false,
  meta: toMeta(setting),
})
