import { once } from 'node:events'
import { type AddressInfo, connect } from 'node:net'
import { Worker } from 'node:worker_threads'
import type { IncomingMessage } from '#shared/ocs/messages'
import { decodeMessage } from '../main/ocs/decoding'
import { FrameReader } from '../main/ocs/framing'
import { cast } from '../simulator/cast'
import { toRecord } from '../simulator/settings/setting'
import type { Measure } from './figure'

const MESSAGES = 60_000
const ROUNDS = 5

/** Messages of a busy day: changed settings, changed devices and the progress of an update. */
function mixture(): IncomingMessage[] {
  const { record, settings } = cast.headset()
  const { deviceId } = record
  const status = 'Executing'
  return [
    ...settings.map((setting): IncomingMessage => ({ type: 'DeviceSetting', deviceId, setting: toRecord(setting) })),
    { type: 'DeviceUpdated', device: record },
    {
      type: 'DfuExecutionStatus',
      deviceId,
      status,
      progress: '42',
      firmwareSize: '48210944',
      firmwareDownloadedSize: '0',
    },
  ]
}

// Runs in a thread of its own, so that only the receiving side is measured.
const SENDER = `
  const { createServer } = require('node:net')
  const { parentPort, workerData } = require('node:worker_threads')
  const server = createServer((socket) => socket.on('error', () => {}).end(Buffer.from(workerData)))
  server.listen(0, '127.0.0.1', () => parentPort.postMessage(server.address()))
`

async function perSecond(port: number, read: (chunk: Buffer) => void): Promise<number> {
  const start = performance.now()
  const socket = connect(port, '127.0.0.1')
  socket.on('data', read)
  await once(socket, 'close')
  return Math.round((MESSAGES / (performance.now() - start)) * 1000)
}

/** Measures how long Quorra takes to read a message of the device service. The floor is a bare socket with JSON.parse. */
const measure: Measure = async () => {
  const frames = mixture().map((message) => `${JSON.stringify({ apiVersion: '1.0.0', ...message })}\u0001`)
  const text = Array.from({ length: MESSAGES }, (_, index) => frames[index % frames.length]).join('')
  const sender = new Worker(SENDER, { eval: true, workerData: text })
  const [{ port }] = (await once(sender, 'message')) as [AddressInfo]

  const best = { client: 0, floor: 0 }
  for (let round = 0; round < ROUNDS; round++) {
    let rest = ''
    const floor = await perSecond(port, (chunk) => {
      const pieces = (rest + chunk.toString('latin1')).split('\u0001')
      rest = pieces.pop() ?? ''
      for (const piece of pieces) JSON.parse(piece)
    })
    const reader = new FrameReader()
    const client = await perSecond(port, (chunk) => {
      for (const frame of reader.push(chunk)) decodeMessage(frame)
    })
    best.floor = Math.max(best.floor, floor)
    best.client = Math.max(best.client, client)
  }
  await sender.terminate()
  return [{ name: 'Message through the client', value: 1e6 / best.client, unit: 'µs', floor: 1e6 / best.floor }]
}

export default measure
