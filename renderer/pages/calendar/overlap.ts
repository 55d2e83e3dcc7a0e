import { meetingEnd, meetingStart } from '#shared/meetings/times'
import type { MeetingRecord } from '#shared/slices/meetings'

/** Groups meetings that overlap, not those that only touch. All-day meetings come first, each in a group of its own. */
export function groupMeetingsByOverlap(meetings: readonly MeetingRecord[]): MeetingRecord[][] {
  const groups = meetings.filter(({ isAllDay }) => isAllDay).map((meeting) => [meeting])
  const timed = meetings
    .filter(({ isAllDay }) => !isAllDay)
    .map((meeting) => ({ meeting, start: meetingStart(meeting).getTime(), end: meetingEnd(meeting).getTime() }))
    .sort((a, b) => a.start - b.start)
  let groupEnd = -Infinity
  for (const { meeting, start, end } of timed) {
    if (start < groupEnd) groups.at(-1)!.push(meeting)
    else groups.push([meeting])
    groupEnd = start < groupEnd ? Math.max(groupEnd, end) : end
  }
  return groups
}
