import { StubPage } from '../StubPage'

export function FTCProvisioningConfig() {
  return <StubPage title="PROVISIONING" />
}
