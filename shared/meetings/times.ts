import { DateTime } from 'luxon'
import type { MeetingRecord, MeetingTime } from '../slices/meetings'

export const meetingDateTimeToJs = ({ dateTime, timeZone }: MeetingTime): Date => DateTime.fromISO(dateTime, { zone: timeZone }).toJSDate()

type Times = Pick<MeetingRecord, 'start' | 'end' | 'isAllDay'>

/** When a meeting starts or ends. An all-day one is given from midnight to midnight in UTC, but means the user's calendar day. */
function instant({ start, end, isAllDay }: Times, time: MeetingTime): Date {
  const isMidnight = ({ dateTime }: MeetingTime) => /T00:00(:00(\.0+)?)?Z?$/.test(dateTime)
  if (!isAllDay || !isMidnight(start) || !isMidnight(end)) return meetingDateTimeToJs(time)
  return meetingDateTimeToJs({ dateTime: time.dateTime.replace(/Z$/, ''), timeZone: 'local' })
}

export const meetingStart = (meeting: Times): Date => instant(meeting, meeting.start)
export const meetingEnd = (meeting: Times): Date => instant(meeting, meeting.end)
