import { StubPage } from '../StubPage'

export function FTCSetupComplete() {
  return <StubPage title="COMPLETE" />
}
