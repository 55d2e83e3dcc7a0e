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

function write(value: string, settingName = 'LAN', readBack?: () => Promise<boolean | undefined>) {
  const send = () => sent.push(value) > 0
  void waits
    .write({ type: 'DeviceSettingUpdated', deviceId: 'bar', settingName }, 10_000, send, readBack)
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

test('a lost answer holds the next write up for a while only', async () => {
  write('lost')
  write('next')
  await vi.advanceTimersByTimeAsync(20_001)
  expect(sent).toEqual(['lost', 'next'])
  await answer(true)
  expect(outcomes).toEqual({ lost: undefined, next: true })
})

test.each<[string, boolean[], boolean | undefined, boolean | undefined]>([
  ['taken, and held', [true], true, true],
  ['taken, but by the write before', [true], false, undefined],
  ['the lost refusal first, then its own answer', [false, true], true, true],
  ['refused, nobody knows what', [false], false, undefined],
  ['of a setting that nobody can read', [false], undefined, false],
])('after a lost answer comes one that says: %s', async (_, answers, isHeld, outcome) => {
  write('lost')
  await vi.advanceTimersByTimeAsync(20_001)
  write('next', 'LAN', async () => isHeld)
  for (const status of answers) await answer(status)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(outcomes).toEqual({ lost: undefined, next: outcome })
})

test('an answer counts that comes together with the lost one, or while the setting is read', async () => {
  for (const pause of [0, 50]) {
    write('lost')
    await vi.advanceTimersByTimeAsync(20_001)
    write('next', 'LAN', () => new Promise((resolve) => setTimeout(() => resolve(true), 100)))
    void answer(false)
    if (pause) await vi.advanceTimersByTimeAsync(pause)
    await answer(true)
    await vi.advanceTimersByTimeAsync(1000)
    expect(outcomes).toEqual({ lost: undefined, next: true })
    outcomes = {}
  }
})

test('a lost answer is forgotten once it has come, and a device that goes on refusing is believed', async () => {
  write('lost')
  await vi.advanceTimersByTimeAsync(24_001)
  await answer(true)
  write('refused', 'LAN', async () => false)
  await answer(false)
  expect(outcomes).toEqual({ lost: undefined, refused: false })

  write('lost')
  await vi.advanceTimersByTimeAsync(20_001)
  write('doubtful', 'LAN', async () => false)
  await answer(false)
  await vi.advanceTimersByTimeAsync(20_001)
  write('again', 'LAN', async () => false)
  await answer(false)
  expect(outcomes).toMatchObject({ doubtful: undefined, again: false })
})

test('a lost connection ends the doubts about answers, too', async () => {
  write('lost')
  await vi.advanceTimersByTimeAsync(20_001)
  write('taken', 'LAN', async () => false)
  await answer(true)
  waits.end()
  await vi.advanceTimersByTimeAsync(0)
  write('later', 'LAN', async () => false)
  await answer(true)
  expect(outcomes).toEqual({ lost: undefined, taken: undefined, later: true })
})

test('a lost connection ends what is under way and what has not gone out', async () => {
  write('sent')
  write('waiting')
  waits.end()
  await vi.advanceTimersByTimeAsync(0)
  expect([sent, outcomes]).toEqual([['sent'], { sent: undefined, waiting: undefined }])
  write('later')
  expect(sent).toEqual(['sent', 'later'])
})

test('an answer that came while the computer slept counts, although the time is over', async () => {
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
