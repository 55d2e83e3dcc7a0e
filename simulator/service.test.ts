import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { connect, type Socket } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { INCOMING_TYPES, incomingMessage, type Incoming, type IncomingType, type OutgoingMessage } from '#shared/ocs/messages'
import { cryptoHelpers } from '../main/ocs/crypto'
import { decryptMessage, encryptMessage } from '../main/ocs/envelope'
import { FrameReader, toFrame } from '../main/ocs/framing'
import { startSimulatedService, type SimulatedService, type SimulatedServiceOptions } from './service'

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
async function talk(options: SimulatedServiceOptions = {}, { useEncryption = true } = {}) {
  const folders = { programData: folder, programFiles: folder }
  service = await startSimulatedService({ folders, speed: 50, ...options })
  const port = Number(await readFile(join(folder, 'SocketPortNumber'), 'utf8'))
  const keys = cryptoHelpers.rsa.generateKeyPair()
  const connection = (socket = connect(port, '127.0.0.1'))
  const frames = new FrameReader()
  const messages: Incoming<IncomingType>[] = []
  const waiting = new Set<() => void>()
  let serviceKey: ReturnType<typeof cryptoHelpers.rsa.base64ToPublicKeyObject> | undefined

  connection.on('data', (chunk) => {
    for (const frame of frames.push(chunk)) {
      const message = incomingMessage.parse(JSON.parse(serviceKey ? decryptMessage(JSON.parse(frame), keys.privateKey) : frame))
      if (message.type === 'ClientRegistered' && message.useEncryption) serviceKey = cryptoHelpers.rsa.base64ToPublicKeyObject(message.publicKey!)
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
  const write = (deviceId: string, name: string, value: string | number | boolean) => {
    send({ type: 'SetDeviceSetting', deviceId, name, value, autoMode: false })
    return take('DeviceSettingUpdated', (message) => message.settingName === name)
  }

  send({ type: 'RegisterClient', name: 'Test', useEncryption, publicKey: useEncryption ? cryptoHelpers.rsa.keyObjectToBase64(keys.publicKey) : undefined, subscriptions: [...INCOMING_TYPES] })
  const registered = await take('ClientRegistered')
  return { service, registered, send, take, write }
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
  expect(await write('headset-730', 'Sidetone', 'High')).toMatchObject({ status: true })
  expect((await take('DeviceSetting', ({ setting }) => setting.name === 'Sidetone')).setting.value_enum).toBe('High')
  expect(service?.journal.misfits).toEqual([])
})
