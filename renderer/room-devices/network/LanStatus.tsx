import { useTranslation } from 'react-i18next'
import { DEVICE_SETTING_LAN_STATUS } from '#shared/constants/device-settings'
import { SvgLinkTmp, SvgUnlinkTmp } from '../../components/Icons/Icons'
import type { SettingInputProps } from '../../components/Setting/input'
import { Tooltip } from '../../components/Tooltip/Tooltip'
import { usePolledSetting } from '../../device-settings/usePolledSetting'
import { useDeviceId } from '../../devices/device-id'
import { readLanStatus } from './lan'
import styles from './network.module.css'

const STATUS_EVERY_MS = 15_000

/** Tells whether the device has a wired network, and how it is reached there. */
export function LanStatus({ setting }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const { isLinked, address, hasNoAddress, usesDhcp, uses8021x } = readLanStatus(setting)
  usePolledSetting(useDeviceId(), DEVICE_SETTING_LAN_STATUS, STATUS_EVERY_MS)
  const details = [
    usesDhcp !== undefined && t(`DeviceSettings.LAN DHCP.options.${usesDhcp ? 1 : 0}`),
    uses8021x && t('DeviceSettings.LAN 8021x.name'),
  ]
  const state = !isLinked ? 'WIFI.DISCONNECTED' : hasNoAddress ? 'LAN Status.NO_ADDRESS' : 'WIFI.CONNECTED'
  return (
    <span id="lan-link-icon-wrapper" className={styles.status}>
      <Tooltip content={address} usePortal>
        {isLinked ? <SvgLinkTmp id="lan-linked" aria-hidden /> : <SvgUnlinkTmp id="lan-unlinked" aria-hidden />}
      </Tooltip>
      <span>
        {(isLinked && address) || t(`DeviceSettings.${state}`)}
        {isLinked && <small>{details.filter(Boolean).join(' · ')}</small>}
      </span>
    </span>
  )
}
