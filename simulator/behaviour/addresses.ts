import { findWrongPart } from '#shared/device-settings/addresses'
import type { Device } from '../device'
import { Refused } from '../settings/write'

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

/** Refuses what would take the device off its network. */
export function checkAddress(address: string, mask: string, gateway: string): void {
  const reasons = {
    address: `No device can have the address "${address}" there`,
    mask: `"${mask}" is no subnet mask`,
    gateway: `The gateway "${gateway}" can't be reached from "${address}"`,
  }
  const wrong = findWrongPart({ address, mask, gateway })
  if (wrong) throw new Refused(reasons[wrong])
}
