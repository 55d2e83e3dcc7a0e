import {
  DEVICE_SETTING_WIFI_STATUS_AUTO_CONNECT,
  DEVICE_SETTING_WIFI_STATUS_CONNECT_STATUS,
  DEVICE_SETTING_WIFI_STATUS_ENABLE,
  DEVICE_SETTING_WIFI_STATUS_MAIN_IP_ADDR,
  DEVICE_SETTING_WIFI_STATUS_MAIN_IP_ADDRESS,
  DEVICE_SETTING_WIFI_STATUS_SIGNAL,
  DEVICE_SETTING_WIFI_STATUS_SSID,
} from '#shared/constants/device-settings'
import type { UiSetting } from '#shared/device-settings/types'
import { SvgWifiMedium, SvgWifiOff, SvgWifiStrong, SvgWifiWeak } from '../../components/Icons/Icons'

// What room devices say about Wi-Fi.

/** The members of "WiFi Status". Devices call the address by one of two names. */
export function extractStatus({ valueCompound }: UiSetting) {
  const member = (id: string) => valueCompound.find((candidate) => candidate.id === id)
  const addresses = [member(DEVICE_SETTING_WIFI_STATUS_MAIN_IP_ADDR), member(DEVICE_SETTING_WIFI_STATUS_MAIN_IP_ADDRESS)]
  return {
    enabled: member(DEVICE_SETTING_WIFI_STATUS_ENABLE),
    connectStatus: member(DEVICE_SETTING_WIFI_STATUS_CONNECT_STATUS),
    ssid: member(DEVICE_SETTING_WIFI_STATUS_SSID),
    signalStrength: member(DEVICE_SETTING_WIFI_STATUS_SIGNAL),
    autoConnect: member(DEVICE_SETTING_WIFI_STATUS_AUTO_CONNECT),
    ipAddr: addresses.find((address) => address?.value),
  }
}

export interface WifiNetwork {
  ssid: string
  encryptionType: string
  /** Percent. */
  signalStrength: number
}

type ScannedNetwork = Partial<Record<string, unknown>>
const isNetwork = (entry: unknown): entry is ScannedNetwork & { ssid: string } =>
  typeof entry === 'object' && typeof (entry as ScannedNetwork | null)?.ssid === 'string' && entry !== null

/** The networks that a device has found; some devices write the fields' names in another way. */
export const normalizeWifiAvailableNetworks = (setting: UiSetting | undefined): WifiNetwork[] =>
  (Array.isArray(setting?.value) ? setting.value : []).filter(isNetwork).map((found) => ({
    ssid: found.ssid,
    encryptionType: String(found.encryption_type ?? found.encryptionType ?? ''),
    signalStrength: Number(found.signal_strength ?? found.signalStrength ?? 0),
  }))

export const wifiNetworkIsEncrypted = (encryptionType: string): boolean => /EAP|PSK|WPA|WEP/i.test(encryptionType)

/** The picture of a signal between 0 and 100. */
export function getWifiIcon(signalStrength = 0) {
  if (signalStrength <= 0) return <SvgWifiOff />
  if (signalStrength > 66) return <SvgWifiStrong id="wifi-strong-signal-indicator" />
  if (signalStrength > 33) return <SvgWifiMedium id="wifi-medium-signal-indicator" />
  return <SvgWifiWeak id="wifi-weak-signal-indicator" />
}
