import { StubPage } from '../StubPage'

export function Device() {
  return <StubPage title="DETAIL.TITLE" />
}
