import { beforeEach, expect, test, vi } from 'vitest'
import type { DesktopBridge } from '#bridge/contract'
import { setDesktopBridge } from '../bridge'
import { type MeetingDayRecord, type MeetingRecord, setIsProviderLoggedIn, updateDay } from '../slices/meetings'
import { store } from '../store/store'
import { createDay, dayToDate } from './days'
import { fetchMeetings, getUpcomingMeetings, upcomingDays } from './meetings'
import { formatMeetingInterval, groupMeetingsByDay, meetingEnd, meetingStart } from './times'

// West of Greenwich, where a UTC midnight is the evening before.
vi.stubEnv('TZ', 'America/New_York')

const NOW = new Date('2026-03-05T12:00:00')
const time = (dateTime: string, timeZone = 'America/New_York') => ({ dateTime, timeZone })
const meeting = (id: string, start: string, end: string, rest: Partial<MeetingRecord> = {}): MeetingRecord => ({
  id,
  subject: id,
  start: time(start),
  end: time(end),
  service: 'Teams',
  isAllDay: false,
  ...rest,
})
const day = (data: MeetingRecord[] | null, rest: Partial<MeetingDayRecord> = {}): MeetingDayRecord => ({
  status: 'succeeded',
  data,
  error: null,
  lastRequestTime: NOW.getTime(),
  ...rest,
})
const state = (days: MeetingDayRecord[], dismissedIds: string[] = []) => ({
  meetings: Object.fromEntries(upcomingDays(NOW).map((key, index) => [key, days[index] ?? day([])])),
  dismissedIds,
  isProviderLoggedIn: true,
  provider: 'microsoft-meetings' as const,
})

beforeEach(() => {
  vi.useFakeTimers({ now: NOW })
  return () => vi.useRealTimers()
})

test('lists what hasn’t ended, each meeting once, without the dismissed ones', () => {
  const night = meeting('night', '2026-03-05T23:30:00', '2026-03-06T00:30:00')
  const today = [
    meeting('over', '2026-03-05T10:00:00', '2026-03-05T12:00:00'),
    meeting('now', '2026-03-05T11:30:00', '2026-03-05T12:30:00'),
    meeting('dismissed', '2026-03-05T13:00:00', '2026-03-05T14:00:00'),
    night,
  ]
  const upcoming = getUpcomingMeetings(state([day(today), day([night])], ['dismissed']), NOW)
  expect(upcoming.upcomingMeetings.map(({ id }) => id)).toEqual(['now', 'night'])
  expect(upcoming.currentMeeting?.id).toBe('now')
})

const loading = day(null, { status: 'idle', lastRequestTime: null })
const failed = day(null, { status: 'failed' })
const old = NOW.getTime() - 301_000
test.each([
  ['a day never asked for', [loading], 'loading'],
  ['one failed day', [failed], 'no-meetings'],
  ['seven failed days', Array(7).fill(failed), 'failed'],
  ['a known day that is asked for again', [day([], { lastRequestTime: old })], 'no-meetings'],
])('%s gives the status %s', (_name, days: MeetingDayRecord[], status) => {
  expect(getUpcomingMeetings(state(days), NOW).status).toBe(status)
  expect(getUpcomingMeetings({ ...state(days), isProviderLoggedIn: false }, NOW).status).toBe('logged-out')
})

test('asks for a day again after 300 seconds, or 30 after a failure, and only while signed in', () => {
  const ask = vi.fn()
  setDesktopBridge({ fetchMeetings: ask } as unknown as DesktopBridge)
  const asksAfter = (seconds: number, record: MeetingDayRecord) => {
    ask.mockClear()
    store.dispatch(updateDay({ day: '2026-03-05', data: { ...record, lastRequestTime: Date.now() - seconds * 1000 } }))
    fetchMeetings('2026-03-05')
    return ask.mock.calls.length === 1
  }
  expect(asksAfter(1000, day([]))).toBe(false)
  store.dispatch(setIsProviderLoggedIn(true))
  expect([asksAfter(299, day([])), asksAfter(301, day([]))]).toEqual([false, true])
  expect([asksAfter(29, failed), asksAfter(31, failed)]).toEqual([false, true])
})

test('an all-day event stands on its calendar day everywhere', () => {
  const utc = (dateTime: string) => time(dateTime, 'UTC')
  const holiday = meeting('holiday', '', '', {
    start: utc('2026-03-06T00:00:00.0000000'),
    end: utc('2026-03-07T00:00:00.0000000'),
    isAllDay: true,
  })
  expect([meetingStart(holiday), meetingEnd(holiday)].map(createDay)).toEqual(['2026-03-06', '2026-03-07'])
  expect(groupMeetingsByDay([meeting('late', '2026-03-05T23:30:00', '2026-03-06T00:30:00'), holiday])).toHaveLength(2)
})

test('days and times of day', () => {
  expect(createDay(dayToDate('2026-03-05'))).toBe('2026-03-05')
  expect(() => createDay(new Date('never'))).toThrow('Invalid day format')
  expect(formatMeetingInterval(time('2026-03-06T04:30:00', 'UTC'), time('2026-03-06T05:30:00', 'UTC'), 'en-US')).toBe('11:30 pm - 12:30 am')
})
