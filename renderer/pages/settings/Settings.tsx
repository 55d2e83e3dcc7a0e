import { StubPage } from '../StubPage'

export function Settings() {
  return <StubPage title="SETTINGS.TITLE" />
}
