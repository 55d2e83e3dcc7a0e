import {
  DEVICE_SETTING_DEVICE_INFO_MICPOD,
  DEVICE_SETTING_WIFI_CONNECT_STATUS_CONNECTED as CONNECTED,
} from '#shared/constants/device-settings'
import { memberOf, readText } from '#shared/device-settings/values'
import type { RootState } from '#shared/store/store'
import { selectDeviceInfoSetting } from '../device-settings/selectors'

/** Whether an external microphone is plugged into the device; `undefined` until the device has reported. */
export function selectHasMicrophone(state: RootState, deviceId: string | null): boolean | undefined {
  const status = readText(memberOf(selectDeviceInfoSetting(state, deviceId), DEVICE_SETTING_DEVICE_INFO_MICPOD))
  return status === undefined ? undefined : status === CONNECTED
}
