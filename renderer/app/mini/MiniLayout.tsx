import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate, Route, Routes } from 'react-router'
import { selectEnableCalendarWidget } from '#shared/app-settings/selectors'
import { selectIsOcsConnected } from '../../ocs/requests'
import { useAppSelector } from '../../state'
import { MiniTopBar } from './MiniTopBar'
import { SideNav } from './SideNav'
import { CalendarMini, DashboardMini, DevicesMini } from './views'
import styles from './MiniLayout.module.css'

/** The layout of a small companion window. No part of Quorra opens that window: only the address "/mini" leads here. */
export function MiniLayout() {
  const { t } = useTranslation()
  const isConnected = useAppSelector(selectIsOcsConnected)
  const isCalendarOn = useAppSelector(selectEnableCalendarWidget)
  const [isMenuOpen, setMenuOpen] = useState(false)
  return (
    <div className={`mini ${styles.mini}`}>
      <MiniTopBar openMenu={() => setMenuOpen(true)} />
      <SideNav isOpen={isMenuOpen} close={() => setMenuOpen(false)} />
      <main className={styles.view}>
        {isConnected ? (
          <Routes>
            <Route index element={<Navigate to="dashboard" replace />} />
            <Route path="dashboard" element={<DashboardMini />} />
            {isCalendarOn && <Route path="calendar" element={<CalendarMini />} />}
            <Route path="devices" element={<DevicesMini />} />
            <Route path="*" element={<p>{t('NOTIFICATIONS.MINI_VIEW_NOT_FOUND')}</p>} />
          </Routes>
        ) : (
          <h1>{t('NOTIFICATIONS.OCS_CONNECTION_LOST')}</h1>
        )}
      </main>
    </div>
  )
}
