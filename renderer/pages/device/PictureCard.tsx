import { useTranslation } from 'react-i18next'
import { DEVICE_SETTING_PAIRING_MODE } from '#shared/constants/device-settings'
import type { DeviceRecord } from '#shared/slices/devices'
import { selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { isDeviceConnected } from '../../devices/device-state'
import { isEarbudsImageUrl } from '../../devices/images'
import { selectDeviceImageSrc } from '../../devices/selectors'
import { useAppSelector } from '../../state'
import { pictureLook, useDfuOverlay } from '../devices/DevicePicture'
import { ProductPicture } from '../devices/ProductPicture'
import { PairNewDeviceButton } from './PairNewDeviceButton'
import { selectShownUpdate } from './running-update'
import { useDonglePairing } from './useDonglePairing'
import styles from './PictureCard.module.css'

/** A large picture of the device. Earbuds have a picture each, since one of them may lie in its case. */
export function PictureCard({ device }: { device: DeviceRecord }) {
  const { t } = useTranslation()
  const { deviceId, productName, deviceType, multiComponentState: earbuds } = device
  const image = useAppSelector((state) => selectDeviceImageSrc(state, deviceId))
  const canPair = useAppSelector(
    (state) => deviceType === 'Dongle' && selectMemoizedDeviceSetting(state, deviceId, DEVICE_SETTING_PAIRING_MODE) !== undefined,
  )
  const startPairing = useDonglePairing(deviceId)
  const update = useAppSelector((state) => selectShownUpdate(state, deviceId))
  const { isUpdating, overlay } = useDfuOverlay(device, update, 'device-card')

  const isAway = !isDeviceConnected(device)
  const alt = `${productName} ${t('DETAIL.DEVICE')}`
  const picture = (address: string, isOut: boolean) => (
    <ProductPicture address={address} alt={alt} className={pictureLook(isUpdating, isOut)} />
  )
  return (
    <div className={styles.card}>
      {isEarbudsImageUrl(image) ? (
        <div className={styles.earbuds}>
          {picture(image.left, isAway || earbuds?.leftEarbud === 'Offline')}
          {picture(image.right, isAway || earbuds?.rightEarbud === 'Offline')}
        </div>
      ) : (
        picture(image, isAway)
      )}
      {overlay}
      {canPair && <PairNewDeviceButton className={styles.pair} onClick={startPairing} />}
    </div>
  )
}
