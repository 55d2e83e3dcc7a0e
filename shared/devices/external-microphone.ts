import { DEVICE_SETTING_DEVICE_INFO_MICPOD, DEVICE_SETTING_WIFI_CONNECT_STATUS_CONNECTED as CONNECTED } from '../constants/device-settings'
import { selectDeviceInfoSetting } from '../device-settings/selectors'
import { readText } from '../device-settings/values'
import type { RootState } from '../store/store'

/** Whether an external microphone is plugged into the device; nothing until the device has said so. */
export function selectHasMicrophone(state: RootState, deviceId: string | null): boolean | undefined {
  const members = selectDeviceInfoSetting(state, deviceId)?.valueCompound
  const microphone = members?.find(({ id }) => id === DEVICE_SETTING_DEVICE_INFO_MICPOD)
  const status = microphone && readText(microphone)
  return status === undefined ? undefined : status === CONNECTED
}
