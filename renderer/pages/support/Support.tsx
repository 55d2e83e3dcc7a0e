import { StubPage } from '../StubPage'

export function Support() {
  return <StubPage title="SUPPORT.TITLE_APP" />
}
