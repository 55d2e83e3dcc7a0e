import {
  DEVICE_SETTING_DEVICE_INFO_IP_ADDRESS,
  DEVICE_SETTING_DEVICE_INFO_MAC_ADDRESS,
  DEVICE_SETTING_DEVICE_INFO_WIFI_IP_ADDRESS,
  DEVICE_SETTING_DOCK_MAC_ADDRESS,
} from '#shared/constants/device-settings'
import type { UiSetting } from '#shared/device-settings/types'
import { memberOf, readText } from '#shared/device-settings/values'
import type { DeviceRecord } from '#shared/slices/devices'
import type { RootState } from '#shared/store/store'
import { selectDeviceHasSetting, selectDeviceInfoSetting, selectMemoizedDeviceSetting } from '../../device-settings/selectors'

// The selectors of MAC and IP address return undefined for a device that has none, and an empty text while it isn't known.

const textOf = (setting: UiSetting | undefined): string => readText(setting) ?? ''

/** The settings in which monitors and docks report their MAC address. Other devices report it within "Device Info". */
const MAC_ADDRESS_SETTINGS: Record<string, string> = {
  Display: DEVICE_SETTING_DEVICE_INFO_MAC_ADDRESS,
  Dock: DEVICE_SETTING_DOCK_MAC_ADDRESS,
}

export function selectMacAddress(state: RootState, { deviceId, deviceType }: DeviceRecord): string | undefined {
  const member = memberOf(selectDeviceInfoSetting(state, deviceId), DEVICE_SETTING_DEVICE_INFO_MAC_ADDRESS)
  const isKnown = member ?? Object.values(MAC_ADDRESS_SETTINGS).some((name) => selectDeviceHasSetting(state, deviceId, name))
  if (!isKnown) return undefined
  const name = MAC_ADDRESS_SETTINGS[deviceType]
  return textOf(name ? selectMemoizedDeviceSetting(state, deviceId, name) : member)
}

const NO_ADDRESS = '0.0.0.0'

export function selectIpAddress(state: RootState, { deviceId }: DeviceRecord): string | undefined {
  const members = selectDeviceInfoSetting(state, deviceId)?.valueCompound ?? []
  const addresses = [DEVICE_SETTING_DEVICE_INFO_IP_ADDRESS, DEVICE_SETTING_DEVICE_INFO_WIFI_IP_ADDRESS]
    .map((name) => members.find(({ id }) => id === name))
    .filter((member) => member !== undefined)
    .map(textOf)
  if (addresses.length === 0) return undefined
  return addresses.find((address) => address && address !== NO_ADDRESS) ?? addresses.find(Boolean) ?? ''
}
