import { StubPage } from '../StubPage'

export function SecretScreen() {
  return <StubPage title="Developer screen" />
}
