import { StubPage } from '../StubPage'

export function Reminders() {
  return <StubPage title="WELLBEING.CARDS.REMINDERS.TITLE" />
}
