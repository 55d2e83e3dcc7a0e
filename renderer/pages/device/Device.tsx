import { Page } from '../../components/Page/Page'
import { DeviceSettings } from './DeviceSettings'

export function Device() {
  return (
    <Page fillHeight>
      <DeviceSettings />
    </Page>
  )
}
