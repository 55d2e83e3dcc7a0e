import { useEffect, useMemo } from 'react'
import { upcomingDays } from '#shared/meetings/days'
import { useNow } from '../now'
import { useAppSelector } from '../state'
import { fetchMeetings, getUpcomingMeetings, type UpcomingMeetings } from './meetings'

/** The next meetings, at most `count`. A meeting leaves the list when it ends. */
export function useUpcomingMeetings(count?: number): UpcomingMeetings {
  const meetings = useAppSelector((state) => state.meetingsReducer)
  const now = useNow()
  useEffect(() => {
    for (const day of upcomingDays(new Date(now))) fetchMeetings(day)
  }, [meetings.lastUpdate, meetings.isProviderLoggedIn, now])
  return useMemo(() => getUpcomingMeetings(meetings, new Date(now), count), [meetings, now, count])
}
