import { StubPage } from '../StubPage'

export function Dashboard() {
  return <StubPage title="DASHBOARD.TITLE" />
}
