import { StubPage } from '../StubPage'

export function CalendarPage() {
  return <StubPage title="ApplicationSettings.Calendar.name" />
}
