import { getDesktopBridge } from '../bridge'
import type { MeetingDayRecord, MeetingRecord, MeetingsState } from '../slices/meetings'
import { type RootState, store } from '../store/store'
import { addDays, createDay } from './days'
import { meetingEnd } from './times'

const UPCOMING_MEETINGS_WINDOW_DAYS = 7
const REFRESH_AFTER_SUCCESS_MS = 300_000
const REFRESH_AFTER_FAILURE_MS = 30_000

const IDLE_DAY: MeetingDayRecord = { status: 'idle', data: null, error: null, lastRequestTime: null }

export const selectIsProviderLoggedIn = (state: RootState) => state.meetingsReducer.isProviderLoggedIn

/** Whether the calendar should be asked for the day again. */
function shouldFetchMeetings({ status, lastRequestTime }: MeetingDayRecord, isLoggedIn: boolean): boolean {
  if (status === 'loading' || !isLoggedIn) return false
  if (status === 'idle' || !lastRequestTime) return true
  return Date.now() - lastRequestTime > (status === 'succeeded' ? REFRESH_AFTER_SUCCESS_MS : REFRESH_AFTER_FAILURE_MS)
}

/** The day's record as it is to be shown: loading, when it is time to ask for the day. */
function shownDay(state: MeetingsState, day: string): MeetingDayRecord {
  const record = state.meetings[day] ?? IDLE_DAY
  const isDue = shouldFetchMeetings(record, state.isProviderLoggedIn)
  return isDue ? { ...record, status: 'loading', error: null } : record
}

/** The day's meetings as far as they are known. Asks the host for the day when what is known is too old. */
export function fetchMeetings(day: string): MeetingDayRecord {
  const record = shownDay(store.getState().meetingsReducer, day)
  if (record.status === 'loading') getDesktopBridge().fetchMeetings(day)
  return record
}

/** The days that upcoming meetings are looked for on. */
export const upcomingDays = (now: Date): string[] =>
  Array.from({ length: UPCOMING_MEETINGS_WINDOW_DAYS }, (_, days) => createDay(addDays(now, days)))

export interface UpcomingMeetings {
  status: 'logged-out' | 'has-meetings' | 'loading' | 'failed' | 'no-meetings'
  upcomingMeetings: MeetingRecord[]
  /** The first of them; it may have begun. */
  currentMeeting?: MeetingRecord
}

/** The next meetings that the user hasn't dismissed. */
export function getUpcomingMeetings(state: MeetingsState, now: Date, count?: number): UpcomingMeetings {
  const days = upcomingDays(now).map((day) => shownDay(state, day))
  // A meeting that crosses midnight stands on both days. What was known of a day counts while it is asked for again.
  const meetings = new Map(days.flatMap(({ data }) => data ?? []).map((meeting) => [`${meeting.id} ${meeting.start.dateTime}`, meeting]))
  const upcomingMeetings = [...meetings.values()]
    .filter((meeting) => !state.dismissedIds.includes(meeting.id) && meetingEnd(meeting) > now)
    .slice(0, count)

  const status = () => {
    if (!state.isProviderLoggedIn) return 'logged-out'
    if (upcomingMeetings.length) return 'has-meetings'
    if (days.some((day) => day.status === 'loading' && !day.data)) return 'loading'
    return days.every((day) => day.status === 'failed') ? 'failed' : 'no-meetings'
  }
  return { status: status(), upcomingMeetings, currentMeeting: upcomingMeetings[0] }
}

/** Forgets dismissed meetings that have ended. Returns the same list when there are none. */
export function pruneExpiredDismissedIds(meetings: MeetingsState['meetings'], dismissedIds: string[], now: Date): string[] {
  const ended = new Set(
    Object.values(meetings)
      .flatMap(({ data }) => data ?? [])
      .filter((meeting) => meetingEnd(meeting) <= now)
      .map(({ id }) => id),
  )
  const kept = dismissedIds.filter((id) => !ended.has(id))
  return kept.length < dismissedIds.length ? kept : dismissedIds
}
