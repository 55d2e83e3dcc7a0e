import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { createDay, dayToDate } from '#shared/meetings/days'
import { selectIsProviderLoggedIn } from '#shared/meetings/meetings'
import { Page } from '../../components/Page/Page'
import { useAppSelector } from '../../state'
import { Calendar } from './Calendar'
import { SyncYourCalendarCard } from './calendar-status'
import { MeetingDays } from './MeetingDays'
import styles from './CalendarPage.module.css'

/** What a link to the page may point out. */
export interface CalendarPageState {
  selectedDay: string
  selectedMeetingId: string
}

export function CalendarPage() {
  const { t } = useTranslation()
  const pointedOut = useLocation().state as Partial<CalendarPageState> | null
  const [day, setDay] = useState(() => pointedOut?.selectedDay ?? createDay(new Date()))
  const [meetingId, setMeetingId] = useState(pointedOut?.selectedMeetingId)
  const isLoggedIn = useAppSelector(selectIsProviderLoggedIn)
  const name = t('ApplicationSettings.Calendar.name')
  const chooseDate = (date: Date) => {
    setDay(createDay(date))
    setMeetingId(undefined)
  }
  return (
    <Page title={name} fillHeight contentClassName={styles.columns}>
      <Calendar date={dayToDate(day)} setDate={chooseDate} />
      {isLoggedIn ? (
        <MeetingDays label={name} day={day} meetingId={meetingId} onSelect={setMeetingId} />
      ) : (
        <section className={styles.empty} aria-label={name}>
          <SyncYourCalendarCard isSingle />
        </section>
      )}
    </Page>
  )
}
