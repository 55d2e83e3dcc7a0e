import type { Device } from '../device'
import type { Engine } from '../engine'
import type { SettingValue } from '../settings/setting'
import type { Rule, Write } from './writes'

const air = [
  { ssid: 'Northwind', encryption_type: 'WPA2-PSK', signal_strength: 88 },
  { ssid: 'Northwind Guests', encryption_type: '[ESS]', signal_strength: 71 },
  { ssid: 'Northwind Staff', encryption_type: 'WPA2-EAP', signal_strength: 64 },
  { ssid: 'Northwind', encryption_type: 'WPA2-PSK', signal_strength: 41 },
  { ssid: 'Meeting Room 4', encryption_type: 'WPA2-PSK', signal_strength: 27 },
]
const wifiAddress = '10.20.4.52'
const lanAddress = '10.20.8.52'

/** What follows a write after some time, as the device finds it out. */
const then = ({ engine, device }: Pick<Write, 'engine' | 'device'>, ms: number, news: () => Record<string, SettingValue>): void =>
  engine.later(ms, () => engine.change(device, () => device.know(news())))

const savedNetworks = (device: Device): string[] => JSON.parse(String(device.setting('WiFi Saved SSID Info').value)) as string[]
const offline = {
  'WiFi Connect Status': 'disconnected',
  'WiFi Status Connection Info SSID': '',
  'WiFi Status Connection Info Signal Strength': 0,
  'WiFi Status Main IP Addr': '',
  'Device Info WiFi IP Address': '0.0.0.0',
}

function join(engine: Engine, device: Device, ssid: string, password: string): void {
  const network = air.find((one) => one.ssid === ssid)
  const open = network?.encryption_type === '[ESS]'
  device.know(offline)
  // As with a real access point, a password that can't be right shows only in the connection that never comes.
  if (!network || (!open && !network.encryption_type.includes('EAP') && password.length < 8 && !savedNetworks(device).includes(ssid)))
    return
  then({ engine, device }, 2500, () => ({
    'WiFi Connect Status': 'connected',
    'WiFi Status Connection Info SSID': ssid,
    'WiFi Status Connection Info Signal Strength': network.signal_strength,
    'WiFi Status Main IP Addr': wifiAddress,
    'Device Info WiFi IP Address': wifiAddress,
    'WiFi Saved SSID Info': JSON.stringify([...new Set([...savedNetworks(device), ssid])]),
  }))
}

const wifi: Rule = ({ engine, device, members }) => {
  const said = (name: string): string => String(members.get(name) ?? '')
  const ssid = said('WiFi Connect Param SSID')
  const autoConnect = members.get('WiFi Connect Param Auto Connect')
  switch (said('WiFi Action')) {
    case 'enable':
      return device.know({ 'WiFi Status Enable': true })
    case 'disable':
      return device.know({ ...offline, 'WiFi Status Enable': false, 'WiFi Available SSID Info': [] })
    case 'scan':
      if (device.setting('WiFi Status Enable').value === true) then({ engine, device }, 1200, () => ({ 'WiFi Available SSID Info': air }))
      return
    case 'connect':
      if (typeof autoConnect === 'boolean') device.know({ 'WiFi Status Auto Connect': autoConnect })
      if (ssid) join(engine, device, ssid, said('WiFi Connect Param Password'))
      return
    case 'delete':
      device.know({ 'WiFi Saved SSID Info': JSON.stringify(savedNetworks(device).filter((name) => name !== ssid)) })
  }
}

const lan: Rule = ({ engine, device, members, keep }) => {
  keep()
  const dhcp = device.setting('LAN DHCP').value === 1
  const said = (name: string): string => String(members.get(name) ?? '')
  const address = dhcp ? lanAddress : said('IP Address')
  device.know({ 'LAN Connect Status': 'link_ready' })
  then({ engine, device }, 1500, () => ({
    'LAN Connect Status': 'connected',
    'LAN Status IP Address': address,
    'LAN Connection Info Subnet Mask': dhcp ? '255.255.252.0' : said('Subnet mask'),
    'LAN Connection Info Gateway': dhcp ? '10.20.8.1' : said('Gateway'),
    'LAN Connection Info DNS1': dhcp ? '10.20.0.10' : said('DNS1'),
    'LAN Connection Info DHCP enabled': dhcp,
    'LAN Connection Info LLDP enabled': device.setting('LLDP').value === true,
    'Device Info Main IP Address': address,
  }))
}

const webProxy: Rule = ({ engine, device, members, keep }) => {
  keep()
  const enabled = members.get('LAN Web Proxy Action') === 'enable'
  const automatic = enabled && device.setting('LAN Web Proxy Config').value !== 'none'
  device.know({
    'LAN Connection Info Web proxy enabled': enabled,
    'LAN Web Proxy PAC Status': automatic ? 'InProgress' : 'Unknown',
  })
  if (automatic) then({ engine, device }, 3000, () => ({ 'LAN Web Proxy PAC Status': 'Success' }))
}

const provisioning: Rule = ({ engine, device, keep }) => {
  keep()
  const mode = device.setting('Provision Server Mode').value
  if (mode === 'Disable')
    return device.know({
      'Device Info Provision Status': 'DISABLED',
      'Device Info Provision Server Info Server Url': '://',
    })
  const url = mode === 'Auto' ? 'https://provisioning.northwind.example' : String(device.setting('Provision Server URL').value)
  device.know({ 'Device Info Provision Status': 'IN_PROGRESS' })
  then({ engine, device }, 3000, () => ({
    'Device Info Provision Status': url ? 'SUCCESS' : 'UNREACHABLE',
    'Device Info Provision Server Info Server Url': url || '://',
  }))
}

const remoteLogging: Rule = ({ engine, device, keep }) => {
  keep()
  const enabled = device.setting('Remote Logging Enable').value === true
  device.know({ 'Remote Logging Status': enabled ? 'unknown' : 'disabled' })
  if (enabled)
    then({ engine, device }, 1500, () => ({
      'Remote Logging Status': device.setting('Remote Logging Address').value ? 'registered' : 'unreachable',
    }))
}

const enrolment: Rule = ({ engine, device, keep }) => {
  keep()
  const enabled = device.setting('SCEP Enabled').value === true
  device.know({ 'SCEP Status': enabled ? 'Enrolling' : 'Not enrolled' })
  if (enabled)
    then({ engine, device }, 3000, () => ({
      'SCEP Status': device.setting('SCEP Server URL').value ? 'Enrolled' : 'No server',
    }))
}

export const networkRules: Record<string, Rule> = {
  WiFi: wifi,
  LAN: lan,
  'LAN 8021x': ({ device, members, keep }) => {
    keep()
    device.know({ 'LAN Connection Info 8021x enabled': members.get('LAN 8021x Action') === 'connect' })
  },
  'LAN Web Proxy': webProxy,
  'Provision Server': provisioning,
  'Remote Logging': remoteLogging,
  SCEP: enrolment,
}
