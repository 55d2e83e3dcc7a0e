// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText } from '#shared/device-settings/values'
import { desktopBridge } from '../../bridge'
import { waitForConnection } from './wait-for-connection'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** One reading a second, the last of which goes on: in, out, or no answer. */
test.each<[string, boolean, string[], number | undefined]>([
  ['is new there', false, ['out', 'in'], 2],
  ['is there at once', false, ['in'], 1],
  ['was there, and has not left yet', true, ['in', 'in', 'out'], undefined],
  ['was there, and comes back', true, ['in', 'out', 'out', 'in'], 4],
  ['was there, and stays', true, ['in'], 10],
  ['was there, and says nothing', true, ['silent'], undefined],
])('a device that %s', async (_, wasConnected, readings, attempts) => {
  vi.spyOn(desktopBridge, 'sendOCSMessage').mockImplementation(async () => {
    const value = readings.length > 1 ? readings.shift() : readings[0]
    return value === 'silent' ? undefined : ({ type: 'DeviceSetting', deviceId: 'bar', setting: { name: 'Status', value } } as never)
  })
  const outcome = waitForConnection(
    'bar',
    'Status',
    (status) => readText(status) === 'in',
    wasConnected,
    () => true,
  )
  await vi.advanceTimersByTimeAsync(40_000)
  expect(await outcome).toBe(attempts)
})
