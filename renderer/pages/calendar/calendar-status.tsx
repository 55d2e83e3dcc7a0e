import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { isLocked } from '#shared/app-settings/table'
import { selectNetworkMode } from '#shared/store/selectors'
import { useAnalytics } from '../../analytics/analytics'
import { desktopBridge } from '../../bridge'
import { Button } from '../../components/Button/Button'
import { useAppSelector } from '../../state'
import { StatusCard, type StatusCardSize } from './StatusCard'

/** Whether the administrator or the organisation keeps the user from connecting a calendar. */
const useIsForbidden = (): boolean =>
  useAppSelector((state) => selectNetworkMode(state) || isLocked(state.appSettingsReducer.Calendar.meta))

export function SyncYourCalendarCard(size: StatusCardSize) {
  const { t } = useTranslation()
  const isForbidden = useIsForbidden()
  const analytics = useAnalytics()
  const page = useLocation().pathname.replace(/^\/main/, '')
  const connect = () => {
    analytics.buttonClick('button_sync_calendar', page, page.replace(/^\//, ''))
    desktopBridge.connectCalendar()
  }
  const title = size.isSingle ? t('DASHBOARD.CALENDAR_CARD.TITLE') : undefined
  return (
    <StatusCard scene="meetingRoom" title={title} text={t('DASHBOARD.CALENDAR_CARD.SYNC_CALENDAR_DESCRIPTION')} {...size}>
      <Button onClick={connect} disabled={isForbidden}>
        {t('DASHBOARD.CALENDAR_CARD.SYNC_BUTTON')}
      </Button>
    </StatusCard>
  )
}

export function ErrorCalendarCard(size: StatusCardSize) {
  const { t } = useTranslation()
  return (
    <StatusCard scene="disconnected" text={t('DASHBOARD.CALENDAR_CARD.SYNC_CALENDAR_FAILED')} {...size}>
      <Button onClick={() => desktopBridge.connectCalendar()} disabled={useIsForbidden()}>
        {t('DFU.TRY_AGAIN')}
      </Button>
    </StatusCard>
  )
}
