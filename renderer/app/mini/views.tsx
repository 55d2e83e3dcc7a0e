import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMonthDay } from '#shared/i18n/dates'
import { DeviceCard, DeviceImageCard } from '../../pages/devices/DeviceCard'
import { useConnectedDevices } from '../../pages/devices/connected-devices'
import styles from './MiniLayout.module.css'

const SHOWN_DEVICES = 2
const CARD = { height: 140 }

export function DashboardMini() {
  const devices = useConnectedDevices().slice(0, SHOWN_DEVICES)
  return (
    <ul className={styles.sideBySide}>
      {devices.map((device) => (
        <DeviceImageCard key={device.deviceId} device={device} style={CARD} isSmallGrid />
      ))}
    </ul>
  )
}

export function DevicesMini() {
  const devices = useConnectedDevices().slice(0, SHOWN_DEVICES)
  return (
    <ul className={styles.below}>
      {devices.map((device) => (
        <DeviceCard key={device.deviceId} device={device} previouslyConnected={false} style={CARD} mini />
      ))}
    </ul>
  )
}

export function CalendarMini() {
  const { i18n } = useTranslation()
  const [today] = useState(() => new Date())
  return <h1>{formatMonthDay(today, i18n.language)}</h1>
}
