import { useTranslation } from 'react-i18next'

function View({ title }: { title: string }) {
  const { t } = useTranslation()
  return <h1>{t(title)}</h1>
}

export const DashboardMini = () => <View title="DASHBOARD.TITLE" />
export const DevicesMini = () => <View title="DEVICES_PAGE.TITLE" />
export const CalendarMini = () => <View title="ApplicationSettings.Calendar.name" />
