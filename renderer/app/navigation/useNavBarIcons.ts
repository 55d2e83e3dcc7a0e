import type { LucideProps } from 'lucide-react'
import type { ComponentType } from 'react'
import { selectEnableCalendarWidget, selectEnableWellbeingWidget } from '#shared/app-settings/selectors'
import { SvgApps, SvgCalendar, SvgDashboard, SvgDevices, SvgSettings } from '../../components/Icons/Icons'
import { useAppSelector } from '../../state'

export interface NavBarEntry {
  key: number
  /** Text key of the title. */
  name: string
  Icon: ComponentType<LucideProps>
  url: string
}

const dashboard = { key: 0, name: 'DASHBOARD.TITLE', Icon: SvgDashboard, url: '/main/dashboard' }
const devices = { key: 1, name: 'DEVICES_PAGE.TITLE', Icon: SvgDevices, url: '/main/devices' }
const calendar = { key: 2, name: 'ApplicationSettings.Calendar.name', Icon: SvgCalendar, url: '/main/calendar' }
const wellbeing = { key: 4, name: 'WELLBEING.TITLE', Icon: SvgApps, url: '/main/wellbeing' }
const settings = { key: 5, name: 'SETTINGS.TITLE', Icon: SvgSettings, url: '/main/settings' }

export function useNavBarIcons(): NavBarEntry[] {
  const isCalendarOn = useAppSelector(selectEnableCalendarWidget)
  const isWellbeingOn = useAppSelector(selectEnableWellbeingWidget)
  return [dashboard, devices, ...(isCalendarOn ? [calendar] : []), ...(isWellbeingOn ? [wellbeing] : []), settings]
}
