import { z } from 'zod'

/**
 * An object of the service. Fields that we don't know are kept, since a newer service may send more, but they stay out
 * of the type, so that a misspelt field name doesn't compile.
 */
export const record = <Shape extends z.ZodRawShape>(shape: Shape) =>
  z.looseObject(shape) as unknown as z.ZodObject<Shape, z.core.$strip>

/** A text of which we know some values; a newer service may send others. */
export const oneOf = <Known extends string>() => z.string() as unknown as z.ZodType<Known | (string & {}), string>

export type Scalar = string | number | boolean

export const text = z.string().nullish()
export const flag = z.boolean().nullish()
export const number = z.number().nullish()
/** A number that the service may also write as text ("42"). */
export const numeric = z.union([z.string(), z.number()]).nullish()
/** Mostly simple; scanned networks, certificates and peripherals come as lists. */
const settingValue = z.union([z.string(), z.number(), z.boolean(), z.array(z.unknown())]).nullish()

export type DeviceType =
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

export type DeviceState =
  | 'Online'
  | 'Offline'
  | 'DfuMode'
  | 'RestartingDfuMode'
  | 'StuckDfuMode'
  | 'PreparingForDFU'

export type DeviceRecord = z.infer<typeof deviceRecord>
export const deviceRecord = record({
  deviceId: z.string(),
  /** Shown for the device: the user's name after a rename. */
  productName: z.string(),
  originalProductName: text,
  attached: z.boolean(),
  state: oneOf<DeviceState>(),
  /** Not kept among the previously connected devices once it is gone. */
  removeFromPrevConnected: flag,
  pid: text,
  vid: text,
  serialNumber: text,
  displaySerialNumber: text,
  firmwareVersion: text,
  firmwareComponents: record({
    bluetoothVersion: text,
    headsetVersion: text,
    usbVersion: text,
    setIdVersion: text,
  }).nullish(),
  deviceType: oneOf<DeviceType>().nullish(),
  /** The device through which this one is attached; blank when there is none. */
  parentId: text,
  hasChargeCase: flag,
  connectionDetails: z.array(record({ type: oneOf<'USB' | 'Bluetooth'>().nullish(), handledBy: text })).nullish(),
  supportData: record({ state: text }).nullish(),
  lastAttachedUtc: text,
  dfuMode: flag,
  multiComponentState: record({
    leftEarbud: oneOf<'Online' | 'Offline'>().nullish(),
    rightEarbud: oneOf<'Online' | 'Offline'>().nullish(),
  }).nullish(),
  peerDevices: record({ chargeCase: record({ tolmeSerialNumber: text }).nullish() }).nullish(),
  deviceEncryption: text,
})

export type CompoundMemberMeta = z.infer<typeof compoundMemberMeta>
export const compoundMemberMeta = record({
  name: z.string(),
  type: text,
  default_value: settingValue,
  possible_values: z.array(z.union([z.string(), z.number(), z.boolean()])).nullish(),
  range_min: number,
  range_max: number,
  range_step: number,
  is_readable: flag,
  is_writable: flag,
  is_action: flag,
})

export type DeviceSettingMeta = z.infer<typeof deviceSettingMeta>
export const deviceSettingMeta = record({
  /** "bool", "int", "enum", "string", "compound" and others. */
  type: text,
  default_value: settingValue,
  /** Home position of a camera's pan, tilt and zoom. */
  default_int_value: number,
  possible_values: z.array(z.union([z.string(), z.number(), z.boolean()])).nullish(),
  range_min: number,
  range_max: number,
  range_step: number,
  auto_supported: flag,
  visible: flag,
  read_only: flag,
  enabled: flag,
  compound: z.array(compoundMemberMeta).nullish(),
  statuses: z.array(z.string()).nullish(),
})

const values = {
  value: settingValue,
  value_bool: flag,
  value_int: number,
  value_string: text,
  value_enum: text,
}

export type CompoundMember = z.infer<typeof compoundMember>
export const compoundMember = record({
  name: z.string(),
  type: text,
  ...values,
  value_enum_array: z.array(z.unknown()).nullish(),
  default_struct_array_value: z.unknown().optional(),
})

/** One setting of one device, as the service sends it. */
export type DeviceSettingRecord = z.infer<typeof deviceSettingRecord>
export const deviceSettingRecord = record({
  name: z.string(),
  ...values,
  value_compound: z.array(compoundMember).nullish(),
  value_struct_array: z.unknown().optional(),
  default_struct_array_value: z.unknown().optional(),
  auto_mode: flag,
  meta: deviceSettingMeta.nullish(),
})

export type DeviceSettingMetadata = z.infer<typeof deviceSettingMetadata>
export const deviceSettingMetadata = record({ name: z.string(), meta: deviceSettingMeta })

export type SoftphoneEntry = z.infer<typeof softphoneEntry>
export const softphoneEntry = record({
  id: z.string(),
  enabled: z.boolean(),
  connected: z.boolean(),
  displayName: z.string(),
})

export type TenantInvitation = z.infer<typeof tenantInvitation>
export const tenantInvitation = record({ id: z.string(), tenantName: z.string(), invitedByEmail: text })
