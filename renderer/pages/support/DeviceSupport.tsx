import { StubPage } from '../StubPage'

export function DeviceSupport() {
  return <StubPage title="SUPPORT.TITLE_OTHER" />
}
