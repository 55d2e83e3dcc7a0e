import { HashRouter, Navigate, Route, Routes } from 'react-router'
import { MainLayout } from './main/MainLayout'

export function App() {
  return (
    <HashRouter>
      <Routes>
        <Route path="/main/*" element={<MainLayout />} />
        <Route path="*" element={<Navigate to="/main/dashboard" replace />} />
      </Routes>
    </HashRouter>
  )
}
