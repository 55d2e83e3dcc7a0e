import { useTranslation } from 'react-i18next'
import { selectCategorizedDeviceSettingsMetadata } from '../../device-settings/selectors'
import { useDeviceId } from '../../devices/device-id'
import { selectProductName } from '../../devices/selectors'
import { useAppSelector } from '../../state'
import { SettingsPanel } from '../settings/SettingsPanel'
import styles from './DeviceSettings.module.css'

/** The settings tab. */
export function DeviceSettings() {
  const { t } = useTranslation()
  const deviceId = useDeviceId()
  const productName = useAppSelector((state) => selectProductName(state, deviceId))
  const categories = useAppSelector((state) => selectCategorizedDeviceSettingsMetadata(state, deviceId))

  if (!deviceId) {
    return (
      <div role="alert">
        <h2>{t('DETAIL.SETTINGS_PAGE.DEVICE_NOT_SPECIFIED')}</h2>
        <p>
          {t('DETAIL.SETTINGS_PAGE.DEVICE_NOT_SPECIFIED_DESCRIPTION', 'Device settings cannot be loaded because no device was specified.')}
        </p>
      </div>
    )
  }
  const deviceName = productName || deviceId
  const title = `${t('DETAIL.SETTINGS')} - ${deviceName}`
  return (
    <section className={styles.settings} aria-labelledby="device-settings-title" aria-describedby="device-settings-description">
      <h2 id="device-settings-title">{title}</h2>
      <p id="device-settings-description" className="visually-hidden">
        {t('DETAIL.SETTINGS_PAGE.DESCRIPTION', { deviceName })}
      </p>
      <SettingsPanel categories={categories} />
    </section>
  )
}
