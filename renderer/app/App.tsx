import { useEffect } from 'react'
import { HashRouter, Navigate, Route, Routes } from 'react-router'
import { desktopBridge } from '../bridge'
import { late, lateDialog } from '../components/Late/late'
import { ThemeProvider } from '../theme/ThemeProvider'
import { MainLayout } from './main/MainLayout'
import { NavigationHandler } from './NavigationHandler'
import { NetworkMonitoringProvider } from './NetworkMonitoringProvider'
import { SCREEN_MAIN } from './screens'
import { useScreen } from './useScreen'

// Most starts show none of these screens, so their code is loaded apart from the first page's.
const StartScreens = late(async () => (await import('./start/StartScreens')).StartScreens)
const MiniLayout = late(async () => (await import('./mini/MiniLayout')).MiniLayout)
const LoginGuestModal = lateDialog(async () => (await import('./start/LoginGuestModal')).LoginGuestModal)

export function App() {
  const start = useScreen()

  useEffect(() => desktopBridge.rendererListenersReady(), [])

  return (
    <>
      <ThemeProvider />
      <NetworkMonitoringProvider />
      {start.screen !== SCREEN_MAIN ? (
        <StartScreens {...start} />
      ) : (
        <HashRouter>
          <NavigationHandler />
          <Routes>
            <Route path="/main/*" element={<MainLayout />} />
            <Route path="/mini/*" element={<MiniLayout />} />
            <Route path="*" element={<Navigate to="/main/dashboard" replace />} />
          </Routes>
        </HashRouter>
      )}
      {start.isPostLogoutQuestionOpen && (
        <LoginGuestModal id="post-logout-share-data-modal" open onSubmit={start.answerPostLogoutQuestion} />
      )}
      {start.isPostLoginQuestionOpen && (
        <LoginGuestModal id="post-login-no-tenant-share-data-modal" open onSubmit={start.answerPostLoginQuestion} />
      )}
    </>
  )
}
