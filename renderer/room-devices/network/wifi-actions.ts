import { useEffect, useRef, useState } from 'react'
import {
  DEVICE_SETTING_WIFI,
  DEVICE_SETTING_WIFI_ACTION,
  DEVICE_SETTING_WIFI_ACTION_DISABLE,
  DEVICE_SETTING_WIFI_ACTION_ENABLE,
  DEVICE_SETTING_WIFI_ACTION_SCAN,
  DEVICE_SETTING_WIFI_AVAILABLE_SSID,
  DEVICE_SETTING_WIFI_STATUS,
} from '#shared/constants/device-settings'
import { readFlag } from '#shared/device-settings/values'
import { log } from '#shared/log'
import { postNotificationI18n } from '#shared/notifications/toasts'
import { store } from '#shared/store/store'
import { selectWifiSetting, selectWifiStatusSetting } from '../../device-settings/selectors'
import { getDeviceSetting, isUnanswered, readDeviceSetting, setDeviceSettingCompound } from '../../ocs/requests'
import { useAppSelector } from '../../state'
import { extractStatus } from './wifi'

const SCAN_EVERY_MS = 30_000
/** A device needs this long to look around. */
const SCAN_MS = 2000

/** Lets the device do something with its Wi-Fi. It expects the members that don't matter, too. */
function sendAction(deviceId: string, action: string) {
  const members = selectWifiSetting(store.getState(), deviceId)?.meta?.compound ?? []
  return setDeviceSettingCompound(deviceId, DEVICE_SETTING_WIFI, [
    ...members
      .filter(({ name }) => name !== DEVICE_SETTING_WIFI_ACTION)
      .map(({ name, meta }) => ({ name, type: meta.dataType, value: meta.defaultValue })),
    { name: DEVICE_SETTING_WIFI_ACTION, type: 'enum', value: action },
  ])
}

async function scan(deviceId: string): Promise<void> {
  await sendAction(deviceId, DEVICE_SETTING_WIFI_ACTION_SCAN)
  setTimeout(() => getDeviceSetting(deviceId, DEVICE_SETTING_WIFI_AVAILABLE_SSID), SCAN_MS)
}

/** Keeps the list of networks up to date while it is looked at. Without being told to, devices don't look for any. */
export function useWifiScan(deviceId: string, isActive: boolean): void {
  useEffect(() => {
    if (!isActive) return
    void scan(deviceId)
    const timer = setInterval(() => document.hidden || void scan(deviceId), SCAN_EVERY_MS)
    return () => clearInterval(timer)
  }, [deviceId, isActive])
}

/** Whether Wi-Fi is on, or will be as soon as the device has done what the user wants, and how to switch it. */
export function useWifiSwitch(deviceId: string) {
  const status = useAppSelector((state) => selectWifiStatusSetting(state, deviceId))
  const isWritable = useAppSelector((state) => selectWifiSetting(state, deviceId)?.meta?.writable === true)
  const enabled = status && extractStatus(status).enabled
  const [wanted, setWanted] = useState<boolean>()
  const newest = useRef(0)

  async function change(isOn: boolean): Promise<void> {
    const turn = ++newest.current
    setWanted(isOn)
    const { status, errorDesc } = await sendAction(deviceId, isOn ? DEVICE_SETTING_WIFI_ACTION_ENABLE : DEVICE_SETTING_WIFI_ACTION_DISABLE)
    if (status) {
      await readDeviceSetting(deviceId, DEVICE_SETTING_WIFI_STATUS)
      if (isOn) void scan(deviceId)
    } else {
      log.error(`Error while attempting to set WiFi Enabled setting: ${errorDesc}`)
      postNotificationI18n(isUnanswered({ errorDesc }) ? 'NOTIFICATIONS.DEVICE_NOT_ANSWERING' : 'GENERAL_MESSAGE_OPERATION_FAILED', 'error')
    }
    if (turn === newest.current) setWanted(undefined)
  }

  const isReportedOn = readFlag(enabled) ?? false
  return {
    isOn: wanted ?? isReportedOn,
    /** There are networks to choose from. */
    isReady: isReportedOn && wanted !== false,
    isWritable,
    exists: enabled !== undefined,
    change: (isOn: boolean) => void change(isOn),
  }
}
