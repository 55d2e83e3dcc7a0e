import { z } from 'zod'
import {
  deviceRecord,
  deviceSettingMetadata,
  deviceSettingRecord,
  flag,
  numeric,
  oneOf,
  record,
  softphoneEntry,
  tenantInvitation,
  text,
} from './records'

const message = <Type extends string, Shape extends z.ZodRawShape>(type: Type, shape: Shape) =>
  record({ type: z.literal(type), apiVersion: z.string().optional(), ...shape })

export type DfuExecutionState =
  | 'NotNeeded'
  | 'Scheduled'
  | 'PreparingDevice'
  | 'Executing'
  | 'Succeeded'
  | 'Failed'
  | 'Canceled'
  | 'FirmwareMissingLanguage'

export type SoftwareUpdateState = 'Pending' | 'Downloading' | 'Installing' | 'Error'

const statuses = z.array(z.string())

/** Every message that the service sends, in the order in which a client subscribes to them. */
export const incomingMessage = z.discriminatedUnion('type', [
  message('Error', { code: z.number(), message: z.string(), source: z.string() }),
  message('ClientRegistered', {
    serviceProductName: text,
    serviceVersion: text,
    useEncryption: z.boolean(),
    /** Base64 of the service's public key, when encryption was agreed on. */
    publicKey: text,
  }),
  message('DeviceList', { devices: z.array(deviceRecord) }),
  message('DeviceSetting', { deviceId: z.string(), setting: deviceSettingRecord }),
  message('DeviceSettings', { deviceId: z.string(), settings: z.array(deviceSettingRecord) }),
  message('DeviceSettingsMetadata', { deviceId: z.string(), settings: z.array(deviceSettingMetadata) }),
  message('DeviceUpdated', { device: deviceRecord }),
  message('DeviceSettingUpdated', {
    deviceId: z.string(),
    settingName: z.string(),
    status: z.boolean(),
    errorDesc: text,
  }),
  message('DeviceAttached', { device: deviceRecord }),
  message('DeviceDetached', { deviceId: z.string() }),
  message('DfuExecutionStatus', {
    deviceId: z.string(),
    dfuRequestId: text,
    firmwareDownloadStatus: text,
    firmwareVersion: text,
    firmwareSize: numeric,
    firmwareDownloadedSize: numeric,
    progress: numeric,
    status: oneOf<DfuExecutionState>(),
    errorCode: numeric,
  }),
  message('AvailableSoftwareUpdate', { component: z.string(), availableVersion: text, statuses }),
  message('SoftwareUpdateExecutionStatus', {
    component: z.string(),
    status: oneOf<SoftwareUpdateState>(),
    softwareUpdateErrorReason: text,
    softwareTotalSize: numeric,
    softwareDownloadedSize: numeric,
  }),
  message('DeviceDFUStatus', { deviceId: z.string(), version: text, releaseNoteUrl: text, statuses }),
  message('MtrOnboardingStatus', {
    tenantId: text,
    mtrDeviceId: text,
    iotConnectionState: text,
    status: text,
    userSubject: text,
  }),
  message('PrepareLogs', { requestId: z.string(), directoryPath: z.string() }),
  message('CallsStateUpdated', { callInProgress: z.boolean() }),
  message('TenantAccessorPendingInvitationsResponse', { pendingInvitations: z.array(tenantInvitation).nullish() }),
  message('TenantAccessorInvitationUserResponse', {
    id: z.string(),
    responseType: oneOf<'Accepted' | 'Declined'>().nullish(),
    error: text,
  }),
  message('SoftphonesList', { softphones: z.array(softphoneEntry) }),
  message('SoftphoneStatus', { id: z.string(), enabled: z.boolean().optional(), connected: z.boolean().optional() }),
  message('ReplugDevice', { deviceId: z.string() }),
  message('UpdateAppSettings', {
    settings: z.record(
      z.string(),
      record({ value: z.unknown(), statuses: statuses.nullish(), enabled: flag }),
    ),
  }),
  message('CloudDiagnosticEnd', {}),
  message('DeviceSettingSlewUpdated', {
    deviceId: z.string(),
    settingName: z.string(),
    value: z.union([z.string(), z.number(), z.boolean()]).nullish(),
    status: flag,
    errorDesc: text,
  }),
])

export type IncomingMessage = z.infer<typeof incomingMessage>
export type IncomingType = IncomingMessage['type']
/** One kind of incoming message: `Incoming<'DeviceList'>`. */
export type Incoming<Type extends IncomingType> = Extract<IncomingMessage, { type: Type }>

export const INCOMING_TYPES: readonly IncomingType[] = incomingMessage.options.map(({ shape }) => shape.type.value)
