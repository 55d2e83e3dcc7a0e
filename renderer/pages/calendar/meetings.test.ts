import { expect, test, vi } from 'vitest'
import { createDay } from '#shared/meetings/days'
import type { MeetingDayRecord, MeetingRecord } from '#shared/slices/meetings'
import { weeksAround } from './Calendar'
import { countdownTo } from './countdown'
import { groupMeetingsByOverlap } from './overlap'
import { findCurrentOrNextMeeting, selectMeetings } from './select-meetings'

// In Havana summer time begins at midnight. The time zone is set for the whole file, as Node.js on Windows can't change it back.
vi.stubEnv('TZ', 'America/Havana')

const NOW = new Date('2026-03-05T12:00:00')

/** Makes a meeting from its times, such as "10:00-11:00", or from "day" for all day. */
function meeting(times: string): MeetingRecord {
  const isAllDay = times === 'day'
  const [start, end] = isAllDay ? ['00:00', '24:00'] : times.split('-')
  const at = (time?: string) => ({ dateTime: `2026-03-05T${time}:00`, timeZone: 'local' })
  return { id: times, subject: times, start: at(start), end: at(end), service: 'Other', isAllDay }
}
const ids = (meetings: readonly MeetingRecord[]) => meetings.map(({ id }) => id)

test.each([
  ['a meeting that begins when another ends has a group of its own', ['09:00-10:00', '10:00-11:00'], [['09:00-10:00'], ['10:00-11:00']]],
  [
    'all meetings that overlap a longer one are in its group',
    ['09:00-12:00', '11:00-13:00', '10:00-10:30'],
    [['09:00-12:00', '10:00-10:30', '11:00-13:00']],
  ],
  [
    'all-day meetings come first, each in a group of its own',
    ['09:00-10:00', 'day', '09:30-10:00'],
    [['day'], ['09:00-10:00', '09:30-10:00']],
  ],
])('grouping by overlap: %s', (_name, meetings, groups) => {
  expect(groupMeetingsByOverlap(meetings.map((times) => meeting(times))).map(ids)).toEqual(groups)
})

test.each([
  ['13:00-14:00', undefined],
  ['12:59-14:00', 'CALENDAR.MINUTES 59'],
  ['12:01-14:00', 'CALENDAR.MINUTE 1'],
  ['12:00-14:00', 'CALENDAR.NOW undefined'],
  ['11:59-12:01', 'CALENDAR.NOW undefined'],
  ['11:00-12:00', undefined],
])('at 12:00 the countdown to a meeting at %s says: %s', (times, expected) => {
  const countdown = countdownTo(meeting(times), NOW.getTime())
  expect(countdown && `${countdown.text} ${countdown.amount}`).toBe(expected)
})

test('finds the current meeting or else the next one, and never counts an all-day meeting as current', () => {
  const find = (...times: string[]) =>
    findCurrentOrNextMeeting(
      times.map((time) => meeting(time)),
      NOW,
    )?.id
  expect(find('day', '13:00-14:00', '11:00-12:30')).toBe('11:00-12:30')
  expect(find('day', '09:00-10:00', '13:00-14:00')).toBe('13:00-14:00')
  expect(find('day', '09:00-10:00')).toBeUndefined()
})

test('the calendar shows every week of a month in which summer time begins at midnight', () => {
  const sundays = weeksAround(new Date('2024-03-15T00:00:00')).map(([sunday]) => createDay(sunday!))
  expect(sundays).toEqual(['2024-02-25', '2024-03-03', '2024-03-10', '2024-03-17', '2024-03-24', '2024-03-31'])
})

const known = (...times: string[]): MeetingDayRecord => ({
  status: 'succeeded',
  data: times.map((time) => meeting(time)),
  error: null,
  lastRequestTime: 1,
})
const unknown: MeetingDayRecord = { ...known(), status: 'loading', data: null }
const failed: MeetingDayRecord = { ...known(), status: 'failed', data: null }
const HOURS = ['06:00-07:00', '07:00-08:00', '08:00-09:00', '09:00-10:00', '10:00-11:00', '13:00-14:00']

test.each([
  [
    'five meetings before and after the chosen day',
    { 4: known(...HOURS), 5: known('13:00-14:00'), 6: known(...HOURS.slice(0, 3)), 7: known(...HOURS) },
    '4:5 5:1 6:3 7:2',
  ],
  ['fewer earlier meetings when some of today’s are over', { 4: known(...HOURS), 5: known(...HOURS.slice(1)) }, '4:1 5:5'],
  ['no earlier meetings when five of today’s are over', { 4: known(...HOURS), 5: known(...HOURS) }, '5:6'],
  [
    'no day beyond one that is still loading',
    { 2: known('day'), 3: unknown, 4: known('day'), 5: known('day'), 6: unknown, 7: known('day') },
    '3:loading 4:1 5:1 6:loading',
  ],
  ['days beyond one that failed to load, but no empty days', { 4: failed, 3: known('day'), 5: known(), 7: known('day') }, '3:1 7:1'],
  ['only the chosen day while that day is loading', { 4: known('day'), 5: unknown }, '5:loading'],
])('lists %s', (_name, days: Record<number, MeetingDayRecord>, expected) => {
  const entries = selectMeetings(NOW, (day) => days[Number(day.slice(-2))] ?? known(), NOW)
  expect(
    entries.map(({ day, status, meetings }) => `${Number(day.slice(-2))}:${status === 'loading' ? status : meetings.length}`).join(' '),
  ).toBe(expected)
})

test('of a day with more meetings than are listed, those nearest to the chosen day are', () => {
  const entries = selectMeetings(NOW, (day) => known(...(day.endsWith('05') ? [] : HOURS)), NOW)
  expect(entries.map(({ meetings }) => ids(meetings))).toEqual([HOURS.slice(1), HOURS.slice(0, 5)])
})
