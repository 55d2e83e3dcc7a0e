import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate, useSearchParams } from 'react-router'
import { DEVICE_SETTING_DEVICE_INFO } from '#shared/constants/device-settings'
import { selectDeviceHasSetting } from '#shared/device-settings/selectors'
import { selectDeviceDfuStatus } from '#shared/devices/selectors'
import { getDeviceSetting } from '#shared/ocs/requests'
import type { DeviceRecord } from '#shared/slices/devices'
import { isDfuInProgress } from '#shared/updates/status'
import { BackLink } from '../../components/BackLink/BackLink'
import { Illustration } from '../../components/Illustration/Illustration'
import { Page } from '../../components/Page/Page'
import { TabButtons, TabContent } from '../../components/Tabs/Tabs'
import { useAppSelector } from '../../state'
import { CameraControls } from '../camera/CameraControls'
import { useDeviceId } from '../settings/device-id'
import { selectHasMicrophone, useDeviceTabs, type TabKey } from './device-tabs'
import { DeviceOverview } from './DeviceOverview'
import { DeviceSettings } from './DeviceSettings'
import { ExternalMicrophone } from './ExternalMicrophone'
import { More } from './More'
import styles from './Device.module.css'

const DEVICES_PAGE = '../devices'
const DEVICE_INFO_POLL_MS = 10_000

/** One device: each has a page of its own, which knows nothing of the device shown before. */
export function Device() {
  const deviceId = useDeviceId()
  return <DevicePage key={deviceId} deviceId={deviceId} />
}

function DevicePage({ deviceId }: { deviceId: string | null }) {
  const device = useAppSelector((state) => state.devicesReducer.devices.find((known) => known.deviceId === deviceId))
  const [lastSeen, setLastSeen] = useState(device)
  if (device && device !== lastSeen) setLastSeen(device)
  usePolledDeviceInfo(deviceId)

  if (device || !deviceId) return <DeviceTabs deviceId={deviceId} device={device} />
  if (lastSeen?.deviceType === 'Dongle' || lastSeen?.removeFromPrevConnected) return <Navigate to={DEVICES_PAGE} replace />
  return <DeviceNotFound />
}

/** What is plugged into a room device shows only when it is asked for. */
function usePolledDeviceInfo(deviceId: string | null) {
  const hasInfo = useAppSelector((state) => selectDeviceHasSetting(state, deviceId, DEVICE_SETTING_DEVICE_INFO))
  useEffect(() => {
    if (!deviceId || !hasInfo) return
    const timer = setInterval(() => {
      if (!document.hidden) getDeviceSetting(deviceId, DEVICE_SETTING_DEVICE_INFO)
    }, DEVICE_INFO_POLL_MS)
    return () => clearInterval(timer)
  }, [deviceId, hasInfo])
}

interface DeviceTabsProps {
  deviceId: string | null
  device: DeviceRecord | undefined
}

function DeviceTabs({ deviceId, device }: DeviceTabsProps) {
  const { t } = useTranslation()
  const [searchParams] = useSearchParams()
  const [selectedKey, setSelectedKey] = useState(searchParams.get('returnTab') ?? 'overview-tab')
  const isUpdating = useAppSelector((state) => isDfuInProgress(selectDeviceDfuStatus(state, deviceId)))
  const tabs = useDeviceTabs(deviceId, device)
  const keys = tabs.map(({ key }) => key)
  const places = tabs.map((_, place) => place)
  const hidden = places.filter((place) => tabs[place]!.isHidden)
  const locked = places.filter((place) => tabs[place]!.isLocked)
  const closed = [...hidden, ...locked]

  // The selection outlives an update: the tab comes back when the device does.
  const selected = Math.max(keys.indexOf(selectedKey as TabKey), 0)
  const shown = closed.includes(selected) ? places.find((place) => !closed.includes(place))! : selected

  useMicrophoneSelection(deviceId, setSelectedKey)
  const row = useRef<HTMLDivElement>(null)
  useEffect(() => {
    row.current?.querySelector<HTMLElement>('[aria-selected=true]')?.focus()
  }, [selectedKey])

  const deviceName = device?.productName || deviceId || t('DETAIL.UNKNOWN_DEVICE', 'Unknown device')
  const content: Record<TabKey, React.ReactNode> = {
    'overview-tab': <DeviceOverview thisDevice={device} />,
    'microphone-tab': <ExternalMicrophone />,
    'controls-tab': device && <CameraControls device={device} />,
    'settings-tab': <DeviceSettings />,
    'resources-tab': <More />,
  }
  return (
    <Page fillHeight contentClassName={styles.page}>
      <h1 className="visually-hidden">{t('DETAIL.DEVICE_PAGE_TITLE', { deviceName })}</h1>
      <header className={styles.header}>
        <div>
          <BackLink linkTo={DEVICES_PAGE} linkText={t('DEVICES_PAGE.TITLE')} />
        </div>
        <section ref={row} aria-label={t('DETAIL.TABS')} aria-describedby="device-tabs-description">
          <p id="device-tabs-description" className="visually-hidden">
            {t('DETAIL.TABS_DESCRIPTION')}
          </p>
          <TabButtons
            centered
            ariaLabel={t('DETAIL.DEVICE_TABS', { deviceName })}
            tabnames={tabs.map(({ name }) => name)}
            tabKeys={keys}
            activeTab={shown}
            setActiveTab={(place) => setSelectedKey(keys[place] ?? 'overview-tab')}
            hiddenTabs={hidden}
            disabledTabs={locked}
          />
        </section>
      </header>
      <p role="status" className="visually-hidden">
        {isUpdating && t('DFU.IN_PROGRESS', 'Updating the device')}
      </p>
      <TabContent tabcontent={keys.map((key) => content[key])} tabKeys={keys} activeTab={shown} disabledTabs={closed} />
    </Page>
  )
}

/** A microphone that is plugged in comes to the front; pulled out, it takes only its own tab with it. */
function useMicrophoneSelection(deviceId: string | null, setSelectedKey: (update: (key: string) => string) => void) {
  const hasMicrophone = useAppSelector((state) => selectHasMicrophone(state, deviceId))
  const before = useRef(hasMicrophone)
  useEffect(() => {
    if (hasMicrophone === undefined || hasMicrophone === before.current) return
    if (before.current !== undefined) {
      setSelectedKey((key) => (hasMicrophone ? 'microphone-tab' : key === 'microphone-tab' ? 'overview-tab' : key))
    }
    before.current = hasMicrophone
  }, [hasMicrophone, setSelectedKey])
}

function DeviceNotFound() {
  const { t } = useTranslation()
  const heading = useRef<HTMLHeadingElement>(null)
  useEffect(() => heading.current?.focus(), [])
  return (
    <Page>
      <BackLink linkTo={DEVICES_PAGE} linkText={t('DEVICES_PAGE.TITLE')} />
      <div role="alert" className={styles.notFound}>
        <Illustration scene="disconnected" />
        <h1 ref={heading} tabIndex={-1}>
          {t('DETAIL.DEVICE_NOT_FOUND', 'Device not found')}
        </h1>
        <p>{t('DETAIL.DEVICE_NOT_FOUND_DESCRIPTION', 'The requested device could not be found or is no longer available.')}</p>
      </div>
    </Page>
  )
}
