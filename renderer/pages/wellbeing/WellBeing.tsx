import { StubPage } from '../StubPage'

export function WellBeing() {
  return <StubPage title="WELLBEING.TITLE" />
}
