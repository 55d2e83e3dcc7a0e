import { z } from 'zod'
import type { SupportDataState } from '../constants/support-state'

/**
 * An object of the service. Fields that we don't know are kept, since a newer service may send more, but they stay out
 * of the type, so that a misspelt field name doesn't compile.
 */
export const record = <Shape extends z.ZodRawShape>(shape: Shape) => z.looseObject(shape) as unknown as z.ZodObject<Shape, z.core.$strip>

/** A text that is normally one of the known ones; a newer service may send others. */
export type Open<Known extends string> = Known | (string & {})
export const open = <Known extends string>() => z.string() as unknown as z.ZodType<Open<Known>, string>

/** A field that the service may leave out or send as null; either way it is absent here. */
export const maybe = <Type extends z.ZodType>(type: Type) =>
  type.nullish().overwrite((value) => value ?? undefined) as unknown as z.ZodOptional<Type>

const TAKEN = new Set(['', ...Object.getOwnPropertyNames(Object.prototype)])

/** The id of a device or setting. It becomes a key of objects, so that a name that all objects have, like "constructor", is refused. */
export const name = z.string().refine((text) => !TAKEN.has(text), 'Not usable as a name')

/** A credential. Whatever the field holds, the log shows only that there is something. */
export const secret = <Type extends z.ZodType>(type: Type): Type => type.meta({ secret: true })
export const isSecret = (type: z.ZodType): boolean => type.meta()?.secret === true

const text = maybe(z.string())
const flag = maybe(z.boolean())

/** A number that the service writes as text or as a number. */
export type NumberText = z.infer<typeof numberText>
export const numberText = z.union([z.string(), z.number()])

export type DeviceType = Open<
  | 'Headset'
  | 'Earbuds'
  | 'Speaker'
  | 'Camera'
  | 'VideoEndPoint'
  | 'Dock'
  | 'Display'
  | 'Dongle'
  | 'Base'
  | 'ChargeCase'
  | 'ChargeStand'
  | 'Deskphone'
  | 'PhoneGeneric'
  | 'PhoneiPhone'
  | 'PhoneAndroid'
  | 'ComputerGeneric'
  | 'WindowsAG'
  | 'MacAG'
  | 'IpadAG'
  | 'LeftEarbud'
  | 'RightEarbud'
  | 'VexoDevices_All'
  | 'VexoBthDevice'
  | 'VexoUsbDevice'
  | 'Unknown'
>

export type DeviceState = Open<'Online' | 'Offline' | 'DfuMode' | 'RestartingDfuMode' | 'StuckDfuMode' | 'PreparingForDFU'>

const earbudState = maybe(open<'Online' | 'Offline'>())

export type DeviceRecord = z.infer<typeof deviceRecord>
export const deviceRecord = record({
  deviceId: name,
  /** The name to show; the user's own after a rename. */
  productName: z.string().catch(''),
  originalProductName: text,
  attached: z.boolean(),
  state: open<DeviceState>(),
  /** The device is forgotten once it is gone, and not listed as previously connected. */
  removeFromPrevConnected: flag,
  pid: text,
  vid: text,
  serialNumber: text,
  displaySerialNumber: text,
  firmwareVersion: text,
  firmwareComponents: maybe(record({ bluetoothVersion: text, headsetVersion: text, usbVersion: text, setIdVersion: text })),
  deviceType: open<DeviceType>().catch('Unknown'),
  /** The device through which this one is attached; empty or blank when there is none. */
  parentId: text,
  hasChargeCase: flag,
  connectionDetails: maybe(z.array(record({ type: open<'USB' | 'Bluetooth'>(), handledBy: text }))),
  supportData: maybe(record({ state: open<SupportDataState>() })),
  lastAttachedUtc: text,
  dfuMode: flag,
  multiComponentState: maybe(record({ leftEarbud: earbudState, rightEarbud: earbudState })),
  peerDevices: maybe(record({ chargeCase: maybe(record({ tolmeSerialNumber: text })) })),
  deviceEncryption: text,
})

/** Most values are simple; lists of networks, certificates and peripherals come as lists of records. */
export type SettingValue = z.infer<typeof settingValue>
export const settingValue = z.union([z.string(), z.number(), z.boolean(), z.array(z.unknown())])

const typedValues = {
  value: settingValue.nullish(),
  value_bool: z.boolean().nullish(),
  value_int: z.number().nullish(),
  value_string: z.string().nullish(),
  value_enum: z.string().nullish(),
}

const valueLimits = {
  /** "bool", "int", "enum", "string", "compound" and others that only special inputs understand. */
  type: z.string().optional(),
  default_value: settingValue.nullish(),
  /** Home position of a camera's pan, tilt and zoom. */
  default_int_value: z.number().nullish(),
  possible_values: z.array(z.coerce.string()).nullish(),
  range_min: z.number().nullish(),
  range_max: z.number().nullish(),
  range_step: z.number().nullish(),
}

export type CompoundMemberMeta = z.infer<typeof compoundMemberMeta>
const compoundMemberMeta = record({
  name,
  ...valueLimits,
  is_readable: z.boolean().optional(),
  is_writable: z.boolean().optional(),
  is_action: z.boolean().optional(),
})

export type DeviceSettingMeta = z.infer<typeof deviceSettingMeta>
const deviceSettingMeta = record({
  ...valueLimits,
  auto_supported: z.boolean().optional(),
  visible: z.boolean().optional(),
  read_only: z.boolean().optional(),
  enabled: z.boolean().optional(),
  compound: z.array(compoundMemberMeta).nullish(),
  statuses: z.array(z.string()).nullish(),
})

export type CompoundMember = z.infer<typeof compoundMember>
export const compoundMember = record({
  name,
  type: z.string().nullish(),
  ...typedValues,
  value_enum_array: z.array(z.string()).nullish(),
  default_struct_array_value: z.array(z.unknown()).nullish(),
})

/** One setting of one device, as the service sends it. */
export type DeviceSettingRecord = z.infer<typeof deviceSettingRecord>
export const deviceSettingRecord = record({
  name,
  ...typedValues,
  value_compound: z.array(compoundMember).nullish(),
  value_struct_array: z.array(z.unknown()).nullish(),
  default_struct_array_value: z.array(z.unknown()).nullish(),
  auto_mode: z.boolean().optional(),
  meta: deviceSettingMeta.nullish(),
})

/** What a device says about one of its settings before, or without, a value. */
export type DeviceSettingMetadata = z.infer<typeof deviceSettingMetadata>
export const deviceSettingMetadata = record({ name, meta: deviceSettingMeta })

export type SoftphoneEntry = z.infer<typeof softphoneEntry>
export const softphoneEntry = record({
  id: z.string(),
  enabled: z.boolean().catch(false),
  connected: z.boolean().catch(false),
  displayName: z.string().catch(''),
})

export type TenantInvitation = z.infer<typeof tenantInvitation>
export const tenantInvitation = record({ id: z.string(), tenantName: z.string().catch(''), invitedByEmail: text })
