import { StubPage } from '../StubPage'

export function Devices() {
  return <StubPage title="DEVICES_PAGE.TITLE" />
}
