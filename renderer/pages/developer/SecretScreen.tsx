import { log } from '#shared/log'
import { setEnableExtendedDeviceInfo } from '#shared/slices/devices'
import { Page } from '../../components/Page/Page'
import { selectEnableExtendedDeviceInfo } from '../../devices/selectors'
import { useAppDispatch, useAppSelector } from '../../state'
import { MeetingProviderRow, RefreshTokenRow } from './AccountRows'
import { ApplicationSettingRows } from './ApplicationSettingRows'
import { DevtoolsRows } from './DevtoolsRows'
import { EnvironmentRow } from './EnvironmentRow'
import { NotificationRow } from './NotificationRow'
import { CheckRow } from './Row'
import { UpdateTestRows } from './UpdateTestRows'
import styles from './SecretScreen.module.css'

/** Switches for developers and testers. Its texts are never translated. */
export function SecretScreen() {
  return (
    <Page title="Secret Screen" contentClassName={styles.page}>
      <section className={styles.section}>
        <h2>Environment Settings</h2>
        <p>The cloud that the device service and its clients work with.</p>
        <EnvironmentRow />
      </section>
      <section className={styles.section}>
        <h2>Development Tools Settings</h2>
        <p>Made for trying things out; some of them last until they are switched off.</p>
        <ExtendedDeviceInfoRow />
        <DevtoolsRows />
        <UpdateTestRows />
        <ApplicationSettingRows />
        <NotificationRow />
        <MeetingProviderRow />
        <RefreshTokenRow />
      </section>
    </Page>
  )
}

function ExtendedDeviceInfoRow() {
  const dispatch = useAppDispatch()
  function change(value: boolean) {
    dispatch(setEnableExtendedDeviceInfo(value))
    log.info(`EnableExtendedDeviceInfo set to ${value}`)
  }
  return (
    <CheckRow
      title="Enable Extended Device Info"
      description="Shows full serial numbers, drivers and hardware revisions."
      checked={useAppSelector(selectEnableExtendedDeviceInfo)}
      onChange={change}
    />
  )
}
