import type { Device } from '../device'

export const nowhere = '0.0.0.0'

const wiredAddress = (device: Device): string => String(device.find('LAN Status IP Address')?.value ?? nowhere)
const wifiAddress = (device: Device): string => String(device.find('Device Info WiFi IP Address')?.value ?? nowhere)

/** The cable goes before Wi-Fi where the device names one address. */
export function tellMainAddress(device: Device): void {
  const wired = wiredAddress(device)
  device.note({ 'Device Info Main IP Address': wired === nowhere ? wifiAddress(device) : wired })
}

export function tellWifiAddress(device: Device, address: string): void {
  const shown = address === nowhere ? '' : address
  device.note({
    'Device Info WiFi IP Address': address,
    // Products have one of the two.
    'WiFi Status Main IP Addr': shown,
    'WiFi Status Main IP Address': shown,
  })
  tellMainAddress(device)
}

/** An address that doesn't belong here is as good as none. */
export const isOnline = (device: Device): boolean =>
  [wiredAddress(device), wifiAddress(device)].some((address) => address.startsWith('10.20.'))
