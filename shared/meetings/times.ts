import { DateTime } from 'luxon'
import type { MeetingRecord, MeetingTime } from '../slices/meetings'
import { isSameDay } from './days'

export const meetingDateTimeToJs = ({ dateTime, timeZone }: MeetingTime): Date => DateTime.fromISO(dateTime, { zone: timeZone }).toJSDate()

type Times = Pick<MeetingRecord, 'start' | 'end' | 'isAllDay'>

/** All-day events come from midnight to midnight in UTC but mean the calendar day, wherever the user is. */
function instant({ start, end, isAllDay }: Times, time: MeetingTime): Date {
  const isMidnight = ({ dateTime }: MeetingTime) => /T00:00(:00(\.0+)?)?Z?$/.test(dateTime)
  if (!isAllDay || !isMidnight(start) || !isMidnight(end)) return meetingDateTimeToJs(time)
  return meetingDateTimeToJs({ dateTime: time.dateTime.replace(/Z$/, ''), timeZone: 'local' })
}

export const meetingStart = (meeting: Times): Date => instant(meeting, meeting.start)
export const meetingEnd = (meeting: Times): Date => instant(meeting, meeting.end)

/** When a meeting that isn't over is to be looked for: once it has begun, today. */
export function meetingDate(meeting: Times, now: Date): Date {
  const start = meetingStart(meeting)
  return start < now ? now : start
}

/** "11:30 pm - 12:30 am" */
export function formatMeetingInterval(start: MeetingTime, end: MeetingTime, locale?: string): string {
  const time = new Intl.DateTimeFormat(locale, { hour: 'numeric', minute: '2-digit' })
  return [start, end].map((moment) => time.format(meetingDateTimeToJs(moment)).replace('AM', 'am').replace('PM', 'pm')).join(' - ')
}

export interface MeetingGroup {
  date: Date
  meetings: MeetingRecord[]
}

/** Groups upcoming meetings by day. They must come in the order of their days. */
export function groupMeetingsByDay(meetings: readonly MeetingRecord[], now: Date): MeetingGroup[] {
  const groups: MeetingGroup[] = []
  for (const meeting of meetings) {
    const date = meetingDate(meeting, now)
    const last = groups.at(-1)
    if (last && isSameDay(last.date, date)) last.meetings.push(meeting)
    else groups.push({ date, meetings: [meeting] })
  }
  return groups
}
