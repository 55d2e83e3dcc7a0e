import { type CSSProperties, memo, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import type { DeviceRecord } from '#shared/slices/devices'
import { classes } from '../../components/classes'
import { DeviceStatus } from '../../components/DeviceStatus/DeviceStatus'
import { DoNotDisturbBadge } from '../../components/DeviceStatus/DoNotDisturbBadge'
import { useDeviceNavigation } from './connected-devices'
import { DevicePicture } from './DevicePicture'
import styles from './DeviceCard.module.css'

interface CardFrameProps {
  device: DeviceRecord
  style?: CSSProperties
  className?: string
  children: ReactNode
}

/**
 * A clickable card with a button as large as the card. The contents stand beside the button, not in it, since screen
 * readers announce no changes inside a button.
 */
function CardFrame({ device: { deviceId, productName }, style, className, children }: CardFrameProps) {
  const { t } = useTranslation()
  const { handleClick } = useDeviceNavigation(deviceId)
  const label = [t('DETAIL.DEVICE'), productName].filter(Boolean).join(': ')
  return (
    <li className={classes(styles.card, className)} style={style} onClick={handleClick}>
      <button type="button" className={styles.button} aria-label={label} />
      {children}
    </li>
  )
}

interface DeviceCardProps {
  device: DeviceRecord
  previouslyConnected: boolean
  style?: CSSProperties
  /** The compact form for the small window. */
  mini?: boolean
}

/** The card of one device, as an `<li>`. */
export const DeviceCard = memo(function DeviceCard({ device, previouslyConnected, style, mini = false }: DeviceCardProps) {
  if (!device.deviceId) return null
  const name = (
    <p className={styles.name} aria-hidden>
      {device.productName}
    </p>
  )
  const picture = <DevicePicture device={device} isAway={previouslyConnected} ring="device-card" className={styles.picture} />
  const badge = <DoNotDisturbBadge deviceId={device.deviceId} />
  if (mini) {
    return (
      <CardFrame device={device} className={styles.mini}>
        {picture}
        {badge}
        <div className={styles.miniText}>
          {name}
          <DeviceStatus device={device} />
        </div>
      </CardFrame>
    )
  }
  return (
    <CardFrame device={device} style={style}>
      {name}
      {picture}
      {badge}
      <DeviceStatus device={device} />
    </CardFrame>
  )
})

interface DeviceImageCardProps {
  device: DeviceRecord
  style?: CSSProperties
  /** The card is small, as it shares the grid with others. */
  isSmallGrid?: boolean
}

/** The card of a device on the dashboard, as an `<li>`. It shows the device's picture, but not its name. */
export const DeviceImageCard = memo(function DeviceImageCard({ device, style, isSmallGrid = false }: DeviceImageCardProps) {
  return (
    <CardFrame device={device} style={style} className={classes(styles.imageCard, isSmallGrid && styles.smallGrid)}>
      <DoNotDisturbBadge deviceId={device.deviceId} />
      <DevicePicture device={device} ring={isSmallGrid ? 'device-card-small' : 'device-card'} className={styles.picture} />
      <DeviceStatus device={device} />
    </CardFrame>
  )
})
