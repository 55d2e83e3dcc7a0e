import {
  DEVICE_SETTING_CUSTOM_DEVICE_NAME,
  DEVICE_SETTING_GENERAL,
  DEVICE_SETTING_GENERAL_DEVICE_NAME,
} from '#shared/constants/device-settings'
import { selectGeneralDeviceNameSetting, selectMemoizedDeviceSetting } from '#shared/device-settings/selectors'
import { postNotification } from '#shared/notifications/toasts'
import { getDeviceSetting, updateDeviceName } from '#shared/ocs/requests'
import type { RootState } from '#shared/store/store'

/** The setting that holds the device's name; none when the device can't be renamed. */
export function selectNameSetting(state: RootState, deviceId: string): string | undefined {
  if (selectMemoizedDeviceSetting(state, deviceId, DEVICE_SETTING_CUSTOM_DEVICE_NAME)) return DEVICE_SETTING_CUSTOM_DEVICE_NAME
  return selectGeneralDeviceNameSetting(state, deviceId) && DEVICE_SETTING_GENERAL_DEVICE_NAME
}

/** An empty name gives the device its product name back. */
export async function renameDevice(deviceId: string, nameSetting: string, name: string): Promise<void> {
  const { success, message } = await updateDeviceName(deviceId, nameSetting, name)
  if (success) {
    getDeviceSetting(deviceId, nameSetting === DEVICE_SETTING_GENERAL_DEVICE_NAME ? DEVICE_SETTING_GENERAL : nameSetting)
  }
  postNotification(message, success ? 'success' : 'error')
}
