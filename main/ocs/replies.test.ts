import { once } from 'node:events'
import { type AddressInfo, createConnection, createServer, type Socket } from 'node:net'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { IncomingMessage } from '#shared/ocs/messages'
import { ReplyWaits } from './replies'

let waits: ReplyWaits
let sent: string[]
let outcomes: Record<string, unknown>

beforeEach(() => {
  vi.useFakeTimers()
  waits = new ReplyWaits()
  sent = []
  outcomes = {}
})
afterEach(() => vi.useRealTimers())

function write(value: string, settingName = 'LAN') {
  void waits
    .write({ type: 'DeviceSettingUpdated', deviceId: 'bar', settingName }, 10_000, () => sent.push(value))
    .then((reply) => (outcomes[value] = reply && (reply as { status?: boolean }).status))
}

async function answer(status: boolean, settingName = 'LAN') {
  waits.answer({ type: 'DeviceSettingUpdated', deviceId: 'bar', settingName, status } as IncomingMessage)
  await vi.advanceTimersByTimeAsync(0)
}

test('writes of one setting go out one after another, each with its own answer', async () => {
  for (const value of ['first', 'second', 'third']) write(value)
  write('other', 'WiFi')
  expect(sent).toEqual(['first', 'other'])
  await answer(true)
  await answer(false)
  await answer(true, 'WiFi')
  expect(sent).toEqual(['first', 'other', 'second', 'third'])
  expect(outcomes).toEqual({ first: true, second: false, other: true })
})

test('a late answer does not count for the next write', async () => {
  write('slow')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(outcomes).toEqual({ slow: undefined })
  write('next')
  await vi.advanceTimersByTimeAsync(5000)
  expect(sent).toEqual(['slow'])
  await answer(true)
  expect([sent, outcomes]).toEqual([['slow', 'next'], { slow: undefined }])
  await answer(false)
  expect(outcomes).toEqual({ slow: undefined, next: false })
})

test('a write whose answer is lost delays the next one only for a while', async () => {
  write('lost')
  write('next')
  await vi.advanceTimersByTimeAsync(20_001)
  expect(sent).toEqual(['lost', 'next'])
  await answer(false)
  expect(outcomes).toEqual({ lost: undefined, next: false })
})

test('a lost connection ends all writes without an answer, and those not yet sent are never sent', async () => {
  write('sent')
  write('waiting')
  waits.end()
  await vi.advanceTimersByTimeAsync(0)
  expect([sent, outcomes]).toEqual([['sent'], { sent: undefined, waiting: undefined }])
  write('later')
  expect(sent).toEqual(['sent', 'later'])
})

test('an answer that came while the computer slept counts, although the timeout is over', async () => {
  vi.useRealTimers()
  const service = createServer().listen(0, '127.0.0.1')
  await once(service, 'listening')
  const socket = createConnection((service.address() as AddressInfo).port, '127.0.0.1')
  const [connection] = (await once(service, 'connection')) as [Socket]
  socket.on('data', () => waits.answer({ type: 'CloudDiagnosticEnd' }))
  const reply = waits.wait({ type: 'CloudDiagnosticEnd' }, 20)
  connection.write('The answer')
  Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, 100)
  expect(await reply).toBeDefined()
  socket.destroy()
  service.close()
})
