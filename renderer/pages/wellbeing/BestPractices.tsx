import { StubPage } from '../StubPage'

export function BestPractices() {
  return <StubPage title="WELLBEING.CARDS.BEST_PRACTICES.TITLE" />
}
