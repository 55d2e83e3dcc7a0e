import { useState, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMonthDay } from '#shared/i18n/dates'
import type { DeviceRecord } from '#shared/slices/devices'
import { TroubleshootingHint } from '../../components/ConnectionChecklist/TroubleshootingHint'
import { DeviceCard, DeviceImageCard } from '../../pages/devices/DeviceCard'
import { useConnectedDevices } from '../../pages/devices/connected-devices'
import styles from './MiniLayout.module.css'

const SHOWN_DEVICES = 2
const CARD = { height: 140 }

/** As many devices as the small window has room for, or what to do when there is none. */
function MiniDevices({ className, children }: { className?: string; children: (device: DeviceRecord) => ReactNode }) {
  const devices = useConnectedDevices().slice(0, SHOWN_DEVICES)
  if (devices.length > 0) return <ul className={className}>{devices.map(children)}</ul>
  return (
    <TroubleshootingHint
      pieces={['DASHBOARD.DEVICES_GRID.NO_DEVICES', 'DASHBOARD.DEVICES_GRID.NO_DEVICES_LINK', 'DASHBOARD.DEVICES_GRID.NO_DEVICES_END']}
    />
  )
}

export const DashboardMini = () => (
  <MiniDevices className={styles.sideBySide}>
    {(device) => <DeviceImageCard key={device.deviceId} device={device} style={CARD} isSmallGrid />}
  </MiniDevices>
)

export const DevicesMini = () => (
  <MiniDevices className={styles.below}>
    {(device) => <DeviceCard key={device.deviceId} device={device} previouslyConnected={false} style={CARD} mini />}
  </MiniDevices>
)

export function CalendarMini() {
  const { i18n } = useTranslation()
  const [today] = useState(() => new Date())
  return <h1>{formatMonthDay(today, i18n.language)}</h1>
}
