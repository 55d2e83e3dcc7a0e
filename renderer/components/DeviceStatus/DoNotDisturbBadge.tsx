import { useTranslation } from 'react-i18next'
import { DEVICE_SETTING_DO_NOT_DISTURB } from '#shared/constants/device-settings'
import { readFlag } from '#shared/device-settings/values'
import { selectDevice } from '#shared/store/selectors'
import { selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { useAppSelector } from '../../state'
import { SvgDoNotDisturb } from '../Icons/Icons'
import { Tooltip } from '../Tooltip/Tooltip'
import styles from './DeviceStatus.module.css'

interface DoNotDisturbBadgeProps {
  deviceId: string
  /** In a line of text, instead of floating over a card's picture. */
  inline?: boolean
}

export function DoNotDisturbBadge({ deviceId, inline = false }: DoNotDisturbBadgeProps) {
  const { t } = useTranslation()
  const isOn = useAppSelector((state) => {
    const setting = selectMemoizedDeviceSetting(state, deviceId, DEVICE_SETTING_DO_NOT_DISTURB)
    return selectDevice(state, deviceId)?.attached === true && setting !== undefined && readFlag(setting) === true
  })
  if (!isOn) return null
  const text = t('DeviceSettings.Do Not Disturb.statusOn')
  return (
    <span className={styles.doNotDisturb} data-floating={!inline || undefined}>
      <Tooltip content={text}>
        <span role="status" aria-label={text}>
          <SvgDoNotDisturb />
        </span>
      </Tooltip>
    </span>
  )
}
