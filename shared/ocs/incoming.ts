import { z } from 'zod'
import type { DFUCloudStatus, DFUErrorStatus, DfuExecutionStatuses, SoftwareUpdateStatuses } from '../constants/updates'
import {
  deviceRecord,
  deviceSettingMetadata,
  deviceSettingRecord,
  maybe,
  name,
  numberText,
  open,
  record,
  secret,
  settingValue,
  softphoneEntry,
  tenantInvitation,
} from './records'

const text = maybe(z.string())
const deviceId = name

const message = <Type extends string, Shape extends z.ZodRawShape>(type: Type, shape: Shape) =>
  record({ type: z.literal(type), apiVersion: z.string().optional(), ...shape })

/** Every message that the service sends, in the order in which a client subscribes to them. */
export const incomingMessage = z.discriminatedUnion('type', [
  message('Error', { code: z.number().catch(-1), message: z.string().catch(''), source: z.string().catch('') }),
  message('ClientRegistered', {
    serviceProductName: text,
    serviceVersion: text,
    useEncryption: z.boolean().catch(false),
    /** Base64 of the service's public key, when encryption was agreed on. */
    publicKey: maybe(secret(z.string())),
  }),

  message('DeviceList', { devices: z.array(deviceRecord) }),
  message('DeviceSetting', { deviceId, setting: deviceSettingRecord }),
  message('DeviceSettings', { deviceId, settings: z.array(deviceSettingRecord) }),
  message('DeviceSettingsMetadata', { deviceId, settings: z.array(deviceSettingMetadata) }),
  message('DeviceUpdated', { device: deviceRecord }),
  message('DeviceSettingUpdated', { deviceId, settingName: name, status: z.boolean().catch(false), errorDesc: text }),
  message('DeviceAttached', { device: deviceRecord }),
  message('DeviceDetached', { deviceId }),

  message('DfuExecutionStatus', {
    deviceId,
    dfuRequestId: text,
    firmwareDownloadStatus: maybe(open<'Pending' | 'InProgress' | 'Succeeded' | 'NotNeeded' | 'Failed'>()),
    firmwareVersion: text,
    firmwareSize: numberText.nullish(),
    firmwareDownloadedSize: numberText.nullish(),
    progress: numberText.nullish(),
    status: open<DfuExecutionStatuses>(),
    errorCode: z.number().nullish(),
  }),
  message('AvailableSoftwareUpdate', {
    component: name,
    availableVersion: text,
    statuses: maybe(z.array(open<DFUCloudStatus>())),
  }),
  message('SoftwareUpdateExecutionStatus', {
    component: name,
    status: open<SoftwareUpdateStatuses>(),
    softwareUpdateErrorReason: text,
    softwareTotalSize: numberText.nullish(),
    softwareDownloadedSize: numberText.nullish(),
  }),
  message('DeviceDFUStatus', {
    deviceId,
    version: text,
    releaseNoteUrl: text,
    statuses: z.array(open<DFUCloudStatus | DFUErrorStatus>()).catch([]),
  }),

  message('MtrOnboardingStatus', {
    tenantId: text,
    mtrDeviceId: text,
    iotConnectionState: text,
    status: text,
    userSubject: text,
  }),
  message('PrepareLogs', { requestId: numberText, directoryPath: z.string().catch('') }),
  message('CallsStateUpdated', { callInProgress: z.boolean() }),
  message('TenantAccessorPendingInvitationsResponse', { pendingInvitations: maybe(z.array(tenantInvitation)) }),
  message('TenantAccessorInvitationUserResponse', {
    id: z.string(),
    responseType: maybe(open<'Accepted' | 'Declined'>()),
    error: text,
  }),
  message('SoftphonesList', { softphones: z.array(softphoneEntry) }),
  message('SoftphoneStatus', { id: z.string(), enabled: maybe(z.boolean()), connected: maybe(z.boolean()) }),
  message('ReplugDevice', { deviceId }),
  message('UpdateAppSettings', {
    settings: z.record(
      z.string(),
      record({ value: z.unknown().optional(), statuses: maybe(z.array(z.string())), enabled: maybe(z.boolean()) }),
    ),
  }),
  message('CloudDiagnosticEnd', {}),
  message('DeviceSettingSlewUpdated', {
    deviceId,
    settingName: name,
    value: settingValue.nullish(),
    status: maybe(z.boolean()),
    errorDesc: text,
  }),
])

export type IncomingMessage = z.infer<typeof incomingMessage>
export type IncomingType = IncomingMessage['type']
/** One kind of incoming message: `Incoming<'DeviceList'>`. */
export type Incoming<Type extends IncomingType> = Extract<IncomingMessage, { type: Type }>
/** What a message says, without its envelope. */
export type Content<Type extends IncomingType> = Omit<Incoming<Type>, 'type' | 'apiVersion'>

export const INCOMING_TYPES: readonly IncomingType[] = incomingMessage.options.map(({ shape }) => shape.type.value)
