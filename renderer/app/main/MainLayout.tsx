import { Suspense } from 'react'
import { Navigate, Route, Routes } from 'react-router'
import { DefaultPage, PAGE_ROUTES } from './page-routes'

export function MainLayout() {
  return (
    <main>
      <Suspense>
        <Routes>
          {PAGE_ROUTES.map(({ path, Page }) => (
            <Route key={path} path={path} element={<Page />} />
          ))}
          <Route index element={<Navigate to="dashboard" replace />} />
          <Route path="*" element={<DefaultPage />} />
        </Routes>
      </Suspense>
    </main>
  )
}
