import { useState } from 'react'
import {
  DEVICE_SETTING_CUSTOM_DEVICE_NAME,
  DEVICE_SETTING_GENERAL,
  DEVICE_SETTING_GENERAL_DEVICE_NAME,
} from '#shared/constants/device-settings'
import { postNotification } from '#shared/notifications/toasts'
import type { DeviceRecord } from '#shared/slices/devices'
import type { RootState } from '#shared/store/store'
import { REPORT_WAIT_MS } from '../../components/Setting/wishes'
import { selectGeneralDeviceNameSetting, selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { getDeviceSetting, updateDeviceName } from '../../ocs/requests'

/** The setting that holds the device's name; none when the device can't be renamed. */
export function selectNameSetting(state: RootState, deviceId: string): string | undefined {
  if (selectMemoizedDeviceSetting(state, deviceId, DEVICE_SETTING_CUSTOM_DEVICE_NAME)) return DEVICE_SETTING_CUSTOM_DEVICE_NAME
  return selectGeneralDeviceNameSetting(state, deviceId) && DEVICE_SETTING_GENERAL_DEVICE_NAME
}

async function renameDevice(deviceId: string, nameSetting: string, name: string): Promise<boolean> {
  const { success, message } = await updateDeviceName(deviceId, nameSetting, name)
  if (success) {
    getDeviceSetting(deviceId, nameSetting === DEVICE_SETTING_GENERAL_DEVICE_NAME ? DEVICE_SETTING_GENERAL : nameSetting)
  }
  postNotification(message, success ? 'success' : 'error')
  return success
}

/** The device's name, and how to change it. A new name is shown at once, unless the device refuses it. */
export function useDeviceName({ deviceId, productName, originalProductName }: DeviceRecord) {
  const [given, setGiven] = useState<{ name: string }>()

  /** An empty name gives the device its product name back. */
  async function rename(nameSetting: string, name: string): Promise<void> {
    const latest = { name: name || originalProductName || productName }
    setGiven(latest)
    const isDone = await renameDevice(deviceId, nameSetting, name)
    setTimeout(() => setGiven((now) => (now === latest ? undefined : now)), isDone ? REPORT_WAIT_MS : 0)
  }
  return { name: given?.name ?? productName, rename }
}
