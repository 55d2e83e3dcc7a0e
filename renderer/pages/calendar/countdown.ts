import { meetingEnd, meetingStart } from '#shared/meetings/times'
import type { MeetingRecord } from '#shared/slices/meetings'

const MINUTE_MS = 60_000

/** The countdown's colours by the minutes left, in both themes. */
const bubbleColorSets = {
  60: { borderColor: '#ACDCB4', background: '#C1EEB6', color: '#246545' },
  30: { borderColor: '#EFD8AB', background: '#FFE5D2', color: '#6E4D26' },
  5: { borderColor: '#EBD6D6', background: '#FEECEC', color: '#652424' },
  0: { borderColor: '#95BCEC', background: '#EDF5FE', color: '#0268D3' },
}

export interface Countdown {
  colors: (typeof bubbleColorSets)[keyof typeof bubbleColorSets]
  text: string
  amount?: number
}

/** How soon a meeting begins, or that it is on now. Undefined more than an hour before, and after its end. */
export function countdownTo(meeting: MeetingRecord, now: number): Countdown | undefined {
  const minutes = (meetingStart(meeting).getTime() - now) / MINUTE_MS
  if (minutes <= 0) return now < meetingEnd(meeting).getTime() ? { colors: bubbleColorSets[0], text: 'CALENDAR.NOW' } : undefined
  if (minutes >= 60) return undefined
  const amount = Math.ceil(minutes)
  return {
    colors: bubbleColorSets[minutes < 5 ? 5 : minutes < 30 ? 30 : 60],
    text: amount === 1 ? 'CALENDAR.MINUTE' : 'CALENDAR.MINUTES',
    amount,
  }
}
