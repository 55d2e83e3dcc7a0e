import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { classes } from '../../components/classes'
import { useConnectedDevices } from '../devices/connected-devices'
import { DeviceImageCard } from '../devices/DeviceCard'
import { NoDevicesCard } from './NoDevicesCard'
import styles from './Dashboard.module.css'

const SHOWN_DEVICES = 3

export function DevicesGrid() {
  const { t } = useTranslation()
  const devices = useConnectedDevices()
  const isFull = devices.length >= SHOWN_DEVICES
  return (
    <section className={styles.devices} aria-label={t('DASHBOARD.DEVICES_GRID.CONNECTED_DEVICES')}>
      {devices.length === 0 ? (
        <NoDevicesCard />
      ) : (
        <ul className={classes(styles.grid, isFull && styles.fullGrid)}>
          {devices.slice(0, SHOWN_DEVICES).map((device) => (
            <DeviceImageCard key={device.deviceId} device={device} isSmallGrid={isFull} />
          ))}
          {isFull && (
            <li className={styles.seeAll}>
              <Link to="/main/devices">{t('DASHBOARD.DEVICES_GRID.SEE_ALL')}</Link>
            </li>
          )}
        </ul>
      )}
    </section>
  )
}
