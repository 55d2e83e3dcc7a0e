import { StubPage } from '../StubPage'

export function FTCDeviceInfo() {
  return <StubPage title="GET_STARTED" />
}
