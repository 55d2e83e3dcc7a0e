import { StubPage } from '../StubPage'

export function FTCNetworkConfig() {
  return <StubPage title="NETWORK" />
}
