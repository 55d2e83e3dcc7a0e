import { useEffect, useMemo, useState } from 'react'
import { fetchMeetings, getUpcomingMeetings, upcomingDays, type UpcomingMeetings } from '#shared/meetings/meetings'
import { useAppSelector } from './state'

const MINUTE_MS = 60_000

/** The time, once a minute and only while the page can be seen. */
function useMinute(): number {
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const tick = () => {
      if (!document.hidden) setNow(Date.now())
    }
    const timer = setInterval(tick, MINUTE_MS)
    document.addEventListener('visibilitychange', tick)
    return () => {
      clearInterval(timer)
      document.removeEventListener('visibilitychange', tick)
    }
  }, [])
  return now
}

/** The next meetings, at most `count`. A meeting leaves the list when it ends. */
export function useUpcomingMeetings(count?: number): UpcomingMeetings {
  const meetings = useAppSelector((state) => state.meetingsReducer)
  const now = useMinute()
  useEffect(() => {
    for (const day of upcomingDays(new Date(now))) fetchMeetings(day)
  }, [meetings.lastUpdate, meetings.isProviderLoggedIn, now])
  return useMemo(() => getUpcomingMeetings(meetings, new Date(now), count), [meetings, now, count])
}
