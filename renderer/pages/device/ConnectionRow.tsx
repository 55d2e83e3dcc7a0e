import { useTranslation } from 'react-i18next'
import type { DeviceRecord } from '#shared/slices/devices'
import { classes } from '../../components/classes'
import { Connected } from '../../components/DeviceStatus/Connected'
import { DoNotDisturbBadge } from '../../components/DeviceStatus/DoNotDisturbBadge'
import { isDeviceConnected } from '../../devices/device-state'
import styles from './DeviceOverview.module.css'

/** Says whether the device is connected or in recovery mode. */
export function ConnectionRow({ device }: { device: DeviceRecord }) {
  const { t } = useTranslation()
  const isConnected = isDeviceConnected(device)
  const [key, look] = !isConnected
    ? ['NOT_CONNECTED', styles.away]
    : device.state === 'StuckDfuMode'
      ? ['RECOVERY_MODE', styles.stuck]
      : ['CONNECTED', styles.here]
  return (
    <div className={styles.connection}>
      <span className={classes(styles.pill, look)} role="status">
        <Connected connected={isConnected} supportData={device.supportData} deviceState={device.state} />
        {t(`DETAIL.OVERVIEW.${key}`)}
      </span>
      <DoNotDisturbBadge deviceId={device.deviceId} inline />
    </div>
  )
}
