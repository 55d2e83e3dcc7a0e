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

const toNumber = (address: string): number => address.split('.').reduce((number, part) => number * 256 + Number(part), 0)

/** Refuses what would take the device off its network. */
export function checkAddress(address: string, mask: string, gateway: string): void {
  const [host, size, way] = [toNumber(address), 2 ** 32 - toNumber(mask), toNumber(gateway)]
  if (!address || address.startsWith('0.') || address.startsWith('127.') || host >= toNumber('224.0.0.0'))
    throw new Refused(`No device can have the address "${address}"`)
  if (!mask || !Number.isInteger(Math.log2(size)) || size < 4) throw new Refused(`"${mask}" is no subnet mask`)
  if (host % size === 0 || host % size === size - 1) throw new Refused(`"${address}" is the address of a network, not of a device`)
  if (!gateway || Math.floor(host / size) !== Math.floor(way / size) || host === way)
    throw new Refused(`The gateway "${gateway}" can't be reached from "${address}"`)
}
