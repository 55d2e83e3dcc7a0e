import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate } from 'react-router'
import { DEVICE_SETTING_DEVICE_INFO } from '#shared/constants/device-settings'
import { selectDevice } from '#shared/store/selectors'
import { Page } from '../../components/Page/Page'
import { usePolledSetting } from '../../device-settings/usePolledSetting'
import { useDeviceId } from '../../devices/device-id'
import { useAppSelector } from '../../state'
import { BackToDevices } from './BackToDevices'
import { DeviceTabs } from './DeviceTabs'
import styles from './Device.module.css'

const DEVICE_INFO_POLL_MS = 10_000

/** The page of one device. Its `key` resets the page for another device. */
export function Device() {
  const deviceId = useDeviceId()
  return <DevicePage key={deviceId} deviceId={deviceId} />
}

function DevicePage({ deviceId }: { deviceId: string | null }) {
  const device = useAppSelector((state) => selectDevice(state, deviceId))
  const [lastSeen, setLastSeen] = useState(device)
  if (device && device !== lastSeen) setLastSeen(device)
  // Room devices tell only when asked what is plugged into them, such as a microphone.
  usePolledSetting(deviceId, DEVICE_SETTING_DEVICE_INFO, DEVICE_INFO_POLL_MS)

  if (deviceId && !lastSeen) return <DeviceNotFound />
  const isForgotten = lastSeen && !device
  return (
    <>
      {/* The page of a deleted device stays visible until the page of all devices has loaded. */}
      {isForgotten && <Navigate to="../devices" replace />}
      <DeviceTabs deviceId={deviceId} device={lastSeen} />
    </>
  )
}

function DeviceNotFound() {
  const { t } = useTranslation()
  const heading = useRef<HTMLHeadingElement>(null)
  useEffect(() => heading.current?.focus(), [])
  return (
    <Page>
      <BackToDevices />
      <div role="alert" className={styles.notFound}>
        <h1 ref={heading} tabIndex={-1}>
          {t('DETAIL.CONTROLS_PAGE.DEVICE_NOT_FOUND')}
        </h1>
        <p>{t('DETAIL.DEVICE_NOT_FOUND_DESCRIPTION')}</p>
      </div>
    </Page>
  )
}
