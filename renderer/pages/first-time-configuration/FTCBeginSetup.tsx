import { StubPage } from '../StubPage'

export function FTCBeginSetup() {
  return <StubPage title="GET_STARTED" />
}
