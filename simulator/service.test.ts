import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { connect, type Socket } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gunzipSync } from 'node:zlib'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PASSWORD_FTC_DEFAULT } from '#shared/constants/passwords'
import { namesOf, settingDefinitions } from '#shared/device-settings/definitions'
import { type Incoming, INCOMING_TYPES, incomingMessage, type IncomingType, type OutgoingMessage } from '#shared/ocs/messages'
import { cryptoHelpers } from '../main/ocs/crypto'
import { decryptMessage, encryptMessage } from '../main/ocs/envelope'
import { FrameReader, toFrame } from '../main/ocs/framing'
import { cast } from './cast'
import { type SimulatedService, type SimulatedServiceOptions, startSimulatedService } from './service'

type Request = OutgoingMessage extends infer Message ? (Message extends OutgoingMessage ? Omit<Message, 'apiVersion'> : never) : never

let folder: string
let service: SimulatedService | undefined
let socket: Socket | undefined
beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'simulator-'))
})
afterEach(async () => {
  socket?.destroy()
  await service?.stop()
  await rm(folder, { recursive: true, force: true })
})

/** Starts the service and registers a client that knows nothing but the protocol. */
async function talk(options: SimulatedServiceOptions = {}, { useEncryption = false } = {}) {
  const folders = { programData: folder, programFiles: folder }
  service = await startSimulatedService({ folders, speed: 50, encryption: false, ...options })
  const port = Number(await readFile(join(folder, 'SocketPortNumber'), 'utf8'))
  const keys = useEncryption ? cryptoHelpers.rsa.generateKeyPair() : undefined
  const connection = (socket = connect(port, '127.0.0.1'))
  const frames = new FrameReader()
  const messages: Incoming<IncomingType>[] = []
  const waiting = new Set<() => void>()
  let serviceKey: ReturnType<typeof cryptoHelpers.rsa.base64ToPublicKeyObject> | undefined

  connection.on('data', (chunk) => {
    for (const frame of frames.push(chunk)) {
      const message = incomingMessage.parse(JSON.parse(serviceKey ? decryptMessage(JSON.parse(frame), keys!.privateKey) : frame))
      if (message.type === 'ClientRegistered' && message.useEncryption)
        serviceKey = cryptoHelpers.rsa.base64ToPublicKeyObject(message.publicKey!)
      messages.push(message)
    }
    for (const look of waiting) look()
  })

  const send = (request: Request): void => {
    const text = JSON.stringify({ apiVersion: '1.0.0', ...request })
    connection.write(toFrame(serviceKey ? JSON.stringify(encryptMessage(text, serviceKey)) : text))
  }
  /** The first message of that type since the last one taken. */
  const take = <Type extends IncomingType>(type: Type, fits: (message: Incoming<Type>) => boolean = () => true): Promise<Incoming<Type>> =>
    new Promise((resolve) => {
      const look = (): void => {
        const at = messages.findIndex((message) => message.type === type && fits(message as Incoming<Type>))
        if (at < 0) return
        waiting.delete(look)
        resolve(messages.splice(at, 1)[0] as Incoming<Type>)
      }
      waiting.add(look)
      look()
    })
  /** Writes a value, or the members of a compound setting. */
  const write = (deviceId: string, name: string, value: string | number | boolean | Record<string, unknown>) => {
    const members =
      typeof value === 'object' ? Object.entries(value).map(([member, of]) => ({ name: member, value: of as string })) : undefined
    send({
      type: 'SetDeviceSetting',
      deviceId,
      name,
      ...(members ? { value_compound: members } : { value: value as string, autoMode: false }),
    })
    return take('DeviceSettingUpdated', (message) => message.settingName === name)
  }
  /** The values of a setting and its members, as the device tells them when asked. */
  const read = async (deviceId: string, name: string): Promise<Record<string, unknown>> => {
    messages.splice(0, messages.length, ...messages.filter((message) => message.type !== 'DeviceSetting'))
    send({ type: 'GetDeviceSetting', deviceId, name })
    const { setting } = await take('DeviceSetting', (message) => message.setting.name === name)
    return Object.fromEntries([setting, ...(setting.value_compound ?? [])].map((part) => [part.name, part.value]))
  }
  /** Names of the settings that were reported unasked and not taken yet. */
  const reported = () => messages.flatMap((message) => (message.type === 'DeviceSetting' ? [message.setting.name] : []))

  send({
    type: 'RegisterClient',
    name: 'Test',
    useEncryption,
    publicKey: keys && cryptoHelpers.rsa.keyObjectToBase64(keys.publicKey),
    subscriptions: [...INCOMING_TYPES],
  })
  const registered = await take('ClientRegistered')
  return { service, registered, send, take, write, read, reported }
}

test.each([
  ['encrypted', true, true, true],
  ['plain because the client asks for it', true, false, false],
  ['plain because the service has no keys', false, true, false],
])('speaks %s, and introduces every device unasked', async (_, encryption, useEncryption, encrypted) => {
  const { registered, take, send, write } = await talk({ encryption }, { useEncryption })
  expect(registered.useEncryption).toBe(encrypted)
  const { devices } = await take('DeviceList')
  for (const { deviceId } of devices) await take('DeviceDFUStatus', (status) => status.deviceId === deviceId)
  await Promise.all([take('UpdateAppSettings'), take('SoftphonesList'), take('CallsStateUpdated')])

  for (const { deviceId } of devices.filter((device) => device.attached)) {
    send({ type: 'GetDeviceSettings', deviceId })
    const { settings } = await take('DeviceSettings', (message) => message.deviceId === deviceId)
    expect(settings.filter((setting) => !setting.meta)).toEqual([])
  }
  expect(await write('headset', 'Sidetone', 'High')).toMatchObject({ status: true })
  expect((await take('DeviceSetting', ({ setting }) => setting.name === 'Sidetone')).setting.value_enum).toBe('High')
  expect(service?.journal.misfits).toEqual([])
})

test.each([
  ['success', 'Succeeded', '3.5.1100', 'Online'],
  ['download fails', 'Failed', '3.4.1021', 'Online'],
  ['installation fails', 'Failed', '3.4.1021', 'Online'],
  ['preparation fails', 'Failed', '3.4.1021', 'Online'],
  ['canceled', 'Canceled', '3.4.1021', 'Online'],
  ['language missing', 'FirmwareMissingLanguage', '3.4.1021', 'Online'],
  ['stuck', 'Failed', '3.4.1021', 'StuckDfuMode'],
] as const)('ends a firmware update with %s', async (outcome, last, version, state) => {
  const { service, send, take } = await talk({ devices: ['headset'], speed: 500 })
  service.firmware('Headset', outcome)
  send({ type: 'ScheduleDfuExecution', id: 'request', deviceId: 'headset', firmwareVersion: '3.5.1100', dfuType: 0 })
  await take('DfuExecutionStatus', ({ status }) => status === 'Scheduled')
  if (outcome === 'success') {
    await take('DeviceDetached')
    expect((await take('DeviceAttached')).device.firmwareVersion).toBe(version)
  }
  await take('DfuExecutionStatus', ({ status, dfuRequestId }) => status === last && dfuRequestId === 'request')
  expect(service.device('Headset').record).toMatchObject({ firmwareVersion: version, state })
})

test('fails the update of a device that is pulled out', async () => {
  const { service, send, take } = await talk({ devices: ['headset'] })
  send({ type: 'ScheduleDfuExecution', id: 'request', deviceId: 'headset', dfuType: 1 })
  await take('DfuExecutionStatus', ({ firmwareDownloadStatus }) => firmwareDownloadStatus === 'InProgress')
  service.detach('Headset')
  await take('DfuExecutionStatus', ({ status }) => status === 'Failed')
  expect(service.device('Headset').record).toMatchObject({ attached: false, state: 'Offline' })
})

test('moves a camera until it is told to stop, and no longer than its client is there', async () => {
  const { service, send, take } = await talk({ devices: ['camera'] })
  const slew = (value: number, active: boolean): void =>
    send({ type: 'SlewDeviceSetting', deviceId: 'camera', settingName: 'Pan', value, rate: 10, active })
  const pan = (): unknown => service.device('camera').setting('Pan').value
  slew(3, true)
  await expect.poll(pan).toBeGreaterThan(9)
  slew(0, false)
  const { setting } = await take('DeviceSetting', (message) => message.setting.name === 'Pan')
  expect(setting.value_int).toBe(pan())

  slew(-50, true)
  await expect.poll(pan).toBe(-170)
  slew(1, true)
  socket?.destroy()
  await expect.poll(() => service.connections).toBe(0)
  const rest = pan()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(pan()).toBe(rest)
})

test('changes the neighbours of a setting with it', async () => {
  const { take, write } = await talk({ devices: ['headset', 'camera'] })
  const reported = async (name: string): Promise<unknown> =>
    (await take('DeviceSetting', ({ setting }) => setting.name === name)).setting.value
  await write('headset', 'Manage All', false)
  expect(await reported('Hold Reminder')).toBe(false)
  await write('camera', 'Favorites', '{"Action":"Update","Value":"Whiteboard"}')
  expect([await reported('Favorites'), await reported('Zoom')]).toEqual(['Whiteboard', 240])
  await write('camera', 'Favorites', '{"Action":"Create","Value":"Desk"}')
  const { setting } = await take('DeviceSetting', (message) => message.setting.name === 'Favorites')
  expect(setting).toMatchObject({
    value: 'Desk',
    meta: { possible_values: ['Whole room', 'Whiteboard', 'Head of table', 'Desk'] },
  })
})

test('answers writes as it is told to', async () => {
  const { service, take, write, send } = await talk({ devices: ['headset'], speed: 1 })
  service.reply('Headset', 'Sidetone', { refused: 'Not now' })
  expect(await write('headset', 'Sidetone', 'High')).toMatchObject({ status: false, errorDesc: 'Not now' })
  service.reply('Headset', 'Sidetone', { accepted: 'Low' })
  expect(await write('headset', 'Sidetone', 'High')).toMatchObject({ status: true })
  expect((await take('DeviceSetting')).setting.value).toBe('Low')
  service.reply('Headset', 'Sidetone', 'missing')
  send({ type: 'SetDeviceSetting', deviceId: 'headset', name: 'Sidetone', value: 'High' })
  expect(await write('headset', 'Volume Level Tones', 'Loud')).toMatchObject({ status: false })
  expect(service.device('Headset').setting('Sidetone').value).toBe('Low')
  expect(service.journal.of('SetDeviceSetting')).toHaveLength(4)
})

test('takes a write in silence, and answers reads as it is told to', async () => {
  const { service, send, take, write, read } = await talk({ devices: ['headset'], speed: 1 })
  service.reply('Headset', '*', 'unconfirmed')
  send({ type: 'SetDeviceSetting', deviceId: 'headset', name: 'Sidetone', value: 'High' })
  expect(await read('headset', 'Sidetone')).toEqual({ Sidetone: 'High' })
  service.reply('Headset', 'Sidetone', { refused: 'Busy' })
  expect(await write('headset', 'Sidetone', 'Low')).toMatchObject({ errorDesc: 'Busy' })

  service.reading('Headset', 'Sidetone', { refused: 'Not now' })
  send({ type: 'GetDeviceSetting', deviceId: 'headset', name: 'Sidetone' })
  expect(await take('Error')).toMatchObject({ code: 4004, message: 'Not now' })
  service.reading('Headset', 'Sidetone', { lateMs: 50 })
  const late = read('headset', 'Sidetone')
  service.device('Headset').know({ Sidetone: 'Off' })
  expect(await late).toEqual({ Sidetone: 'Off' })
})

test('tells of a room device only what was written, and the rest when asked', async () => {
  const { service, take, write, read, reported } = await talk({ devices: ['videoBar'] })
  expect(await write('bar', 'Remote Logging', { 'Remote Logging Enable': true, 'Remote Logging Address': '10.20.0.14' })).toMatchObject({
    status: true,
  })
  await take('DeviceSetting')
  await expect.poll(() => service.device('bar').setting('Remote Logging Status').value).toBe('registered')
  expect(reported()).toEqual([])
  expect(await read('bar', 'Remote Logging')).toMatchObject({ 'Remote Logging Status': 'registered' })
  // What another client or the device itself writes is told as well.
  service.setting('bar', 'General NTP Mode', 'off')
  expect((await take('DeviceSetting')).setting.name).toBe('General')
})

test('stores a compound write whole or not at all, and keeps passwords to itself', async () => {
  const { service, write, read } = await talk({ devices: ['videoBar'] })
  const wanted = { 'Provision Server Mode': 'Manual', 'Provision Server Password': 'secret', 'Provision Server Type': 'carrier pigeon' }
  const before = await read('bar', 'Provision Server')
  expect(await write('bar', 'Provision Server', wanted)).toMatchObject({ status: false })
  expect(await read('bar', 'Provision Server')).toEqual(before)
  expect(await write('bar', 'Provision Server', { ...wanted, 'Provision Server Type': 'ftps' })).toMatchObject({ status: true })
  expect(await read('bar', 'Provision Server')).toEqual({
    ...before,
    'Provision Server Mode': 'Manual',
    'Provision Server Type': 'ftps',
  })
  expect(service.device('bar').setting('Provision Server Password').value).toBe('secret')
})

test('writes its log where it is asked to', async () => {
  const { write } = await talk({ devices: ['headset'] })
  const path = join(folder, 'headset-logs.gz')
  expect(await write('headset', 'System Log', path)).toMatchObject({ status: true })
  expect(gunzipSync(await readFile(path)).toString()).toContain('Vexo Fennimar 715')
  expect(await write('headset', 'System Log', join(folder, 'nowhere', 'logs.gz'))).toMatchObject({ status: false })
})

test('sets up a room device that is new from the box', async () => {
  const { service, write, read } = await talk({ devices: ['videoBar'] })
  const isNew = (): unknown => service.device('bar').setting('If Need OOB Result').value
  const compound = (name: string, members: Record<string, string | boolean>) => write('bar', name, members)
  expect(isNew()).toBe(true)
  const change = { 'Old password': 'wrong', 'New password': 'a much better one', weakPassword: true }
  expect(await compound('Change password', change)).toMatchObject({ status: false })
  expect(await compound('Change password', { ...change, 'Old password': PASSWORD_FTC_DEFAULT })).toMatchObject({
    status: true,
  })
  await write('bar', 'General Country Region', 'UNITED_STATES')
  expect(isNew()).toBe(false)
  expect(await write('bar', 'Login Password', PASSWORD_FTC_DEFAULT)).toMatchObject({ status: false })
  expect(await write('bar', 'Login Password', 'a much better one')).toMatchObject({ status: true })

  await compound('WiFi', { 'WiFi Action': 'enable' })
  await compound('WiFi', {
    'WiFi Action': 'connect',
    'WiFi Connect Param SSID': 'Northwind',
    'WiFi Connect Param Password': 'open sesame',
  })
  await expect.poll(() => read('bar', 'WiFi Status')).toMatchObject({ 'WiFi Connect Status': 'connected' })
})

test('comes back on another port, and forgets what its devices were doing', async () => {
  const { service, send, take } = await talk({ devices: ['headset'], speed: 20 })
  const { port } = service
  send({ type: 'ScheduleDfuExecution', id: 'request', deviceId: 'headset', dfuType: 1 })
  await take('DfuExecutionStatus', ({ firmwareDownloadStatus }) => firmwareDownloadStatus === 'InProgress')
  await service.restart()
  expect(service.port).not.toBe(port)
  expect(await readFile(join(folder, 'SocketPortNumber'), 'utf8')).toBe(String(service.port))
  expect(service.device('Headset').record).toMatchObject({ attached: true, state: 'Online' })
})

test('has a device with every setting that the settings page knows', () => {
  const device = cast.catalogue()
  const missing = [...new Set(settingDefinitions.values())].filter((definition) => !namesOf(definition).some((name) => device.find(name)))
  expect(missing.map(({ id }) => id)).toEqual([])
})
