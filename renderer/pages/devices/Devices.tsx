import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { NavigationType, useNavigationType } from 'react-router'
import type { DeviceRecord } from '#shared/slices/devices'
import { TroubleshootingHint } from '../../components/ConnectionChecklist/TroubleshootingHint'
import { Illustration } from '../../components/Illustration/Illustration'
import { Page } from '../../components/Page/Page'
import { TabButtons, TabContent } from '../../components/Tabs/Tabs'
import { useConnectedDevices, usePreviouslyConnectedDevices } from './connected-devices'
import { DeviceCard } from './DeviceCard'
import styles from './Devices.module.css'

export function Devices() {
  const { t } = useTranslation()
  const [tab, setTab] = useState(0)
  const connected = useConnectedDevices()
  const previouslyConnected = usePreviouslyConnectedDevices()

  // Focuses the selected tab after a link has led here, as the focus was lost with the link.
  const tabs = useRef<HTMLDivElement>(null)
  const wasLedHere = useNavigationType() !== NavigationType.Pop
  useEffect(() => {
    if (wasLedHere && document.activeElement === document.body) tabs.current?.querySelector<HTMLElement>('[aria-selected=true]')?.focus()
  }, [wasLedHere])

  return (
    <Page title={t('DEVICES_PAGE.TITLE')}>
      <div ref={tabs}>
        <TabButtons
          centered
          ariaLabel={t('DEVICES_PAGE.TITLE')}
          tabnames={[t('DEVICES_PAGE.CONNECTED_TAB'), t('DEVICES_PAGE.PREVIOUSLY_CONNECTED_TAB')]}
          activeTab={tab}
          setActiveTab={setTab}
        />
      </div>
      <div className={styles.content}>
        <TabContent
          activeTab={tab}
          tabcontent={[
            connected.length > 0 ? <Cards devices={connected} /> : <NoConnectedDevices />,
            previouslyConnected.length > 0 ? <Cards devices={previouslyConnected} previouslyConnected /> : <NoPreviousDevices />,
          ]}
        />
      </div>
    </Page>
  )
}

function Cards({ devices, previouslyConnected = false }: { devices: DeviceRecord[]; previouslyConnected?: boolean }) {
  return (
    <ul className={styles.cards}>
      {devices.map((device) => (
        <DeviceCard key={device.deviceId} device={device} previouslyConnected={previouslyConnected} />
      ))}
    </ul>
  )
}

function NoConnectedDevices() {
  return (
    <div className={styles.empty}>
      <Illustration scene="satellite" />
      <TroubleshootingHint pieces={['DEVICES_PAGE.NO_DEVICES', 'DEVICES_PAGE.LINK', 'DASHBOARD.DEVICES_GRID.NO_DEVICES_END']} />
    </div>
  )
}

function NoPreviousDevices() {
  const { t } = useTranslation()
  return (
    <div className={styles.empty}>
      <Illustration scene="emptyShelf" />
      <p>{t('DEVICES_PAGE.NO_PREVIOUS_DEVICES')}</p>
    </div>
  )
}
