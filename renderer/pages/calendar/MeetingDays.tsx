import { useEffect, useLayoutEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { log } from '#shared/log'
import { createDay, dayToDate } from '#shared/meetings/days'
import { fetchMeetings } from '#shared/meetings/meetings'
import type { MeetingDayRecord } from '#shared/slices/meetings'
import { useNow } from '../../now'
import { useAppSelector } from '../../state'
import { ErrorCalendarCard } from './calendar-status'
import { DayMeetingsContainer } from './DayMeetingsContainer'
import { type DayEntry, findCurrentOrNextMeeting, selectMeetings } from './select-meetings'
import { StatusCard } from './StatusCard'
import styles from './CalendarPage.module.css'

const MINUTE_MS = 60_000
const UNKNOWN_DAY: MeetingDayRecord = { status: 'loading', data: null, error: null, lastRequestTime: null }

/** Keeps the chosen day at the top while days before it arrive, until the user scrolls. */
function useDayAtTop(day: string, entries: DayEntry[]) {
  const list = useRef<HTMLElement>(null)
  const target = useRef<HTMLElement>(null)
  const shownDay = useRef(day)
  const isLetGo = useRef(false)
  const earlier = entries
    .filter((entry) => entry.day < day)
    .map((entry) => `${entry.day} ${entry.meetings.length}`)
    .join()
  useLayoutEffect(() => {
    const isOtherDay = shownDay.current !== day
    shownDay.current = day
    if (isOtherDay) isLetGo.current = false
    if (isLetGo.current || !list.current || !target.current) return
    const top = target.current.offsetTop - list.current.offsetTop
    list.current.scrollTo({ top, behavior: isOtherDay ? 'auto' : 'instant' })
  }, [day, earlier])
  return { list, target, letGo: () => (isLetGo.current = true) }
}

interface MeetingDaysProps {
  label: string
  day: string
  /** The one that is shown at length; without it the one that is on or comes next. */
  meetingId?: string
  onSelect: (meetingId: string) => void
}

/** The chosen day's meetings between those of the days around it. */
export function MeetingDays({ label, day, meetingId, onSelect }: MeetingDaysProps) {
  const { t } = useTranslation()
  const now = new Date(useNow(MINUTE_MS))
  const { meetings, lastUpdate } = useAppSelector((state) => state.meetingsReducer)
  const today = createDay(now)
  // What is known of a day stays on the screen while it is asked for again.
  const read = (key: string) => meetings[key] ?? UNKNOWN_DAY
  const selected = read(day)
  const entries = selectMeetings(dayToDate(day), read, day === today ? now : undefined)
  const { list, target, letGo } = useDayAtTop(day, entries)

  const minute = now.getTime()
  useEffect(() => {
    const isToday = day === createDay(new Date(minute))
    selectMeetings(dayToDate(day), fetchMeetings, isToday ? new Date(minute) : undefined)
  }, [day, lastUpdate, minute])
  useEffect(() => {
    if (selected.error) log.error('[CalendarPage] Error fetching meetings:', `Failed to fetch meetings for ${day}: ${selected.error}`)
  }, [day, selected.error])

  if (selected.status === 'failed' || entries.length === 0) {
    return (
      <section className={styles.empty} aria-label={label}>
        {selected.status === 'failed' ? (
          <ErrorCalendarCard isSingle />
        ) : (
          <StatusCard scene="calm" text={t('CALENDAR.NO_UPCOMING')} isSingle />
        )}
      </section>
    )
  }
  const expandedId = meetingId ?? findCurrentOrNextMeeting(selected.data ?? [], now)?.id
  const atTop = entries.find((entry) => entry.day >= day) ?? entries.at(-1)
  return (
    <section ref={list} className={styles.days} aria-label={label} onWheel={letGo} onPointerDown={letGo} onKeyDown={letGo}>
      {entries.map((entry) => (
        <DayMeetingsContainer
          key={entry.day}
          ref={entry === atTop ? target : undefined}
          entry={entry}
          isToday={entry.day === today}
          expandedId={expandedId}
          onSelect={onSelect}
        />
      ))}
    </section>
  )
}
