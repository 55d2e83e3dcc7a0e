import { addDays, createDay } from '#shared/meetings/days'
import { meetingEnd, meetingStart } from '#shared/meetings/times'
import type { MeetingDayRecord, MeetingRecord } from '#shared/slices/meetings'

export const CALENDAR_MAX_ADJACENT_DAYS = 5
export const CALENDAR_MAX_ADJACENT_MEETINGS = 5

export interface DayEntry {
  day: string
  status: MeetingDayRecord['status']
  meetings: MeetingRecord[]
}

type ReadDay = (day: string) => MeetingDayRecord

const toEntry = (day: string, { status, data }: MeetingDayRecord): DayEntry => ({ day, status, meetings: data ?? [] })

/** Collects up to `limit` meetings from the days after the date, or before it. Stops at a day that is still loading. */
function gatherMeetings(date: Date, step: 1 | -1, limit: number, read: ReadDay): DayEntry[] {
  const entries: DayEntry[] = []
  for (let distance = 1; distance <= CALENDAR_MAX_ADJACENT_DAYS && limit > 0; distance++) {
    const day = createDay(addDays(date, step * distance))
    const entry = toEntry(day, read(day))
    if (entry.status === 'loading') return [...entries, entry]
    if (entry.meetings.length === 0) continue
    const meetings = step > 0 ? entry.meetings.slice(0, limit) : entry.meetings.slice(-limit)
    entries.push({ ...entry, meetings })
    limit -= meetings.length
  }
  return entries
}

/** The date's day, in the middle, and all days whose meetings may be shown with it. */
export const daysAround = (date: Date): string[] =>
  Array.from({ length: 2 * CALENDAR_MAX_ADJACENT_DAYS + 1 }, (_, index) => createDay(addDays(date, index - CALENDAR_MAX_ADJACENT_DAYS)))

/** The chosen day's meetings, up to five earlier and up to five later ones. Today's meetings that are over count as earlier ones. */
export function selectMeetings(date: Date, read: ReadDay, now?: Date): DayEntry[] {
  const day = createDay(date)
  const record = read(day)
  const selected = toEntry(day, record)
  if (record.status === 'loading' || !record.data) return [selected]
  const over = now ? selected.meetings.filter((meeting) => meetingEnd(meeting) < now).length : 0
  return [
    ...gatherMeetings(date, -1, CALENDAR_MAX_ADJACENT_MEETINGS - over, read).reverse(),
    ...(selected.meetings.length > 0 ? [selected] : []),
    ...gatherMeetings(date, 1, CALENDAR_MAX_ADJACENT_MEETINGS, read),
  ]
}

export function findCurrentOrNextMeeting(meetings: readonly MeetingRecord[], now: Date): MeetingRecord | undefined {
  const isNow = (meeting: MeetingRecord) => !meeting.isAllDay && meetingStart(meeting) <= now && now <= meetingEnd(meeting)
  return meetings.find(isNow) ?? meetings.find((meeting) => meetingStart(meeting) > now)
}
