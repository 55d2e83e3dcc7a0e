import { useTranslation } from 'react-i18next'
import { DEVICE_SETTING_DEVICE_INFO_PERIPHERALS } from '#shared/constants/device-settings'
import { memberOf } from '#shared/device-settings/values'
import { Connected } from '../../components/DeviceStatus/Connected'
import { selectDeviceInfoSetting } from '../../device-settings/selectors'
import { useDeviceId } from '../../devices/device-id'
import { useAppSelector } from '../../state'
import picture from './external-microphone.svg'
import styles from './DeviceOverview.module.css'
import pictureStyles from './PictureCard.module.css'

interface Peripheral {
  device_info?: Record<'product_name' | 'sw_version' | 'serial_number', string | undefined>
}

/** A microphone that is plugged into a room device, laid out like a device of its own. */
export function ExternalMicrophone() {
  const { t } = useTranslation()
  const deviceId = useDeviceId()
  const info = useAppSelector((state) => selectDeviceInfoSetting(state, deviceId))
  const list = memberOf(info, DEVICE_SETTING_DEVICE_INFO_PERIPHERALS)?.value
  const microphone = Array.isArray(list) ? (list[0] as Peripheral | undefined)?.device_info : undefined
  const unknown = t('SUPPORT.UNKNOWN')
  return (
    <div className={styles.overview}>
      <div className={pictureStyles.card}>
        <img src={picture} alt={unknown} draggable={false} />
      </div>
      <div className={styles.details}>
        <div className={styles.connection}>
          <span className={`${styles.pill} ${styles.here}`} role="status">
            <Connected connected />
            {t('DETAIL.OVERVIEW.CONNECTED')}
          </span>
        </div>
        <div className={styles.title}>
          <h1>{microphone?.product_name || unknown}</h1>
        </div>
        <div className={styles.frame}>
          <p>
            {t('SUPPORT.SOFTWARE_VERSION')}: {microphone?.sw_version || unknown}
          </p>
          <p>
            {t('SUPPORT.SERIAL_NUMBER')}: {microphone?.serial_number || unknown}
          </p>
        </div>
      </div>
    </div>
  )
}
