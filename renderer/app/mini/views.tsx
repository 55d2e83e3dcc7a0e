import { type ReactNode, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { selectEnableCalendarWidget } from '#shared/app-settings/selectors'
import { createDay } from '#shared/meetings/days'
import type { DeviceRecord } from '#shared/slices/devices'
import { formatMonthDay } from '../../i18n/dates'
import { fetchMeetings, selectIsProviderLoggedIn } from '../../meetings/meetings'
import { useUpcomingMeetings } from '../../meetings/useUpcomingMeetings'
import { SyncYourCalendarCard } from '../../pages/calendar/calendar-status'
import { MeetingCard } from '../../pages/calendar/MeetingCard'
import { NoMeetingsCard } from '../../pages/dashboard/CalendarDashboardWidget'
import { NoDevicesCard } from '../../pages/dashboard/NoDevicesCard'
import { useConnectedDevices } from '../../pages/devices/connected-devices'
import { DeviceCard, DeviceImageCard } from '../../pages/devices/DeviceCard'
import { useAppSelector } from '../../state'
import styles from './MiniLayout.module.css'

const SHOWN_DEVICES = 2
const CARD = { height: 140 }

/** As many connected devices as the small window has room for, or advice when there is none. */
function MiniDevices({ className, children }: { className?: string; children: (device: DeviceRecord) => ReactNode }) {
  const devices = useConnectedDevices().slice(0, SHOWN_DEVICES)
  if (devices.length > 0) return <ul className={className}>{devices.map(children)}</ul>
  return <NoDevicesCard mini />
}

export function DashboardMini() {
  const { t } = useTranslation()
  const isCalendarOn = useAppSelector(selectEnableCalendarWidget)
  return (
    <>
      <h1 className="visually-hidden">{t('DASHBOARD.TITLE')}</h1>
      <MiniDevices className={styles.sideBySide}>
        {(device) => <DeviceImageCard key={device.deviceId} device={device} style={CARD} isSmallGrid />}
      </MiniDevices>
      {isCalendarOn && <NextMeeting />}
    </>
  )
}

function NextMeeting() {
  const { status, currentMeeting } = useUpcomingMeetings(1)
  if (status === 'loading') return null
  if (status === 'logged-out') return <SyncYourCalendarCard mini />
  return currentMeeting ? <MeetingCard meeting={currentMeeting} showDate className={styles.meeting} /> : <NoMeetingsCard mini />
}

export const DevicesMini = () => (
  <MiniDevices className={styles.below}>
    {(device) => <DeviceCard key={device.deviceId} device={device} previouslyConnected={false} style={CARD} mini />}
  </MiniDevices>
)

export function CalendarMini() {
  const { i18n } = useTranslation()
  const [today] = useState(() => new Date())
  const [expanded, setExpanded] = useState(0)
  const isLoggedIn = useAppSelector(selectIsProviderLoggedIn)
  const day = createDay(today)
  const meetings = useAppSelector((state) => state.meetingsReducer.meetings[day]?.data) ?? []
  useEffect(() => void fetchMeetings(day), [day, isLoggedIn])
  return (
    <>
      <h1>{formatMonthDay(today, i18n.language)}</h1>
      <div className={styles.meetings}>
        {!isLoggedIn && <SyncYourCalendarCard mini />}
        {meetings.map((meeting, index) => (
          <div key={meeting.id}>
            <MeetingCard meeting={meeting} showLocation expanded={index === expanded} onClick={() => setExpanded(index)} />
          </div>
        ))}
      </div>
    </>
  )
}
