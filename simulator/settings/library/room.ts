import { action, address, choice, compound, list, range, type Setting, text, toggle } from '../setting'

const writeOnly = { writeOnly: true }
const readOnly = { readOnly: true }
const command = (name: string, actions: string[]) => choice(name, actions, '', writeOnly)

const requestFields = () => [
  text('CSR Info Provision Common Name'),
  text('CSR Info Provision Country', '', { format: 'country' }),
  text('CSR Info Provision State'),
  text('CSR Info Provision Locality'),
  text('CSR Info Provision Organization'),
  text('CSR Info Provision Unit'),
  text('CSR Info Provision San Fqdn'),
  text('CSR Info Provision San Additional Name'),
  address('CSR Info Provision San IPv4 Address'),
  text('CSR Info Provision UPN'),
  text('CSR Info Provision E-mail'),
  choice('CSR Info Provision Key Size', ['2048', '3072', '4096'], '2048'),
  choice('CSR Info Provision Hash Algorithm', ['sha256', 'sha384', 'sha512'], 'sha256'),
]

const settings: Setting[] = [
  toggle('If Need OOB Result', false, { readOnly: true, hidden: true }),
  text('Login Password', '', { writeOnly: true, hidden: true, takesMs: 200 }),
  compound(
    'Change password',
    [text('Old password', '', writeOnly), text('New password', '', writeOnly), toggle('weakPassword', false, writeOnly)],
    {
      takesMs: 800,
    },
  ),
  text('General Country Region', '', { hidden: true, format: 'region' }),

  compound(
    'Device Info',
    [
      text('Device Info Main MAC Address', '00:1B:44:7A:52:C8'),
      text('Device Info Main IP Address', '0.0.0.0'),
      text('Device Info WiFi IP Address', '0.0.0.0'),
      text('Device Info Micpod', 'disconnected'),
      list('Device Info Peripherals All Devices', []),
      text('Device Info Provision Status', 'DISABLED'),
      text('Device Info Provision Server Info Server Url', '://'),
    ],
    { ...readOnly, hidden: true },
  ),

  compound('WiFi Status', [
    toggle('WiFi Status Enable', false),
    choice('WiFi Connect Status', ['connected', 'disconnected'], 'disconnected'),
    text('WiFi Status Connection Info SSID'),
    range('WiFi Status Connection Info Signal Strength', 0, [0, 100]),
    toggle('WiFi Status Auto Connect', true),
    text('WiFi Status Main IP Addr'),
  ]),
  compound('WiFi', [
    command('WiFi Action', ['enable', 'disable', 'scan', 'connect', 'delete']),
    text('WiFi Connect Param SSID'),
    choice('WiFi Connect Param Security Type', ['NONE', 'WEP', 'PSK', 'EAP'], 'PSK'),
    text('WiFi Connect Param Password', '', writeOnly),
    choice('WiFi Connect Param Eap Method', ['NONE', 'PWD', 'PEAP', 'TLS', 'TTLS'], 'PEAP'),
    choice('WiFi Connect Param Phase2', ['NONE', 'PAP', 'MSCHAP', 'MSCHAPV2', 'GTC'], 'MSCHAPV2'),
    text('WiFi Connect Param Identity'),
    text('WiFi Connect Param Anonymous Identity'),
    text('WiFi Connect Param CA Cert'),
    text('WiFi Connect Param Client Cert'),
    toggle('WiFi Connect Param Auto Connect', true),
    range('WiFi Connect Param DHCP', 1, [0, 1]),
    address('WiFi Connect Param IP Address'),
    address('WiFi Connect Param Gateway'),
    address('WiFi Connect Param Subnet Mask'),
    address('WiFi Connect Param DNS1'),
    address('WiFi Connect Param DNS2'),
  ]),
  list('WiFi Available SSID Info', []),
  text('WiFi Saved SSID Info', 'null', readOnly),

  compound(
    'LAN Status',
    [
      choice('LAN Connect Status', ['connected', 'link_ready', 'disconnected'], 'disconnected'),
      text('LAN Status IP Address', '0.0.0.0'),
      text('LAN Connection Info Subnet Mask'),
      text('LAN Connection Info Gateway'),
      text('LAN Connection Info DNS1'),
      toggle('LAN Connection Info DHCP enabled', true),
      toggle('LAN Connection Info LLDP enabled', true),
      toggle('LAN Connection Info 8021x enabled', false),
      toggle('LAN Connection Info Web proxy enabled', false),
    ],
    readOnly,
  ),
  compound('LAN', [
    command('LAN Action', ['connect']),
    range('LAN DHCP', 1, [0, 1]),
    address('IP Address'),
    address('Subnet mask'),
    address('Gateway'),
    address('DNS1'),
    address('DNS2'),
    address('DNS3'),
    address('DNS4'),
    toggle('LLDP', true),
  ]),
  compound('LAN 8021x', [
    command('LAN 8021x Action', ['connect', 'delete']),
    choice('LAN 8021x Connect Param EAP Method', ['PEAP', 'TLS', 'TTLS'], 'PEAP'),
    choice('LAN 8021x Connect Param Phase2', ['NONE', 'MSCHAPV2', 'GTC'], 'MSCHAPV2'),
    text('LAN 8021x Connect Param Identity'),
    text('LAN 8021x Connect Param Password', '', writeOnly),
    text('LAN 8021x Connect Param Client Cert'),
    text('LAN 8021x Connect Param CA Cert'),
  ]),
  compound('LAN Web Proxy', [
    command('LAN Web Proxy Action', ['enable', 'disable']),
    toggle('LAN Web Proxy Block Basic', true),
    choice('LAN Web Proxy Config', ['none', 'auto', 'wpad'], 'none'),
    text('LAN Web Proxy PAC URL', '', { format: 'url' }),
    text('LAN Web Proxy Address', '', { format: 'url' }),
    text('LAN Web Proxy Port', '', { format: 'port' }),
    text('LAN Web Proxy Username'),
    text('LAN Web Proxy Password', '', writeOnly),
  ]),
  choice(
    'LAN Web Proxy PAC Status',
    ['Unknown', 'DownloadFailed', 'RetryDownload', 'UseOldPACFile', 'WpadFailed', 'InProgress', 'Success', 'Expired'],
    'Unknown',
    readOnly,
  ),

  toggle('Bluetooth Enable', true),
  toggle('Bluetooth Autopair Enable', true),
  toggle('Bluetooth BLE Enable', true),
  text('Bluetooth Pair Action', '', { writeOnly: true, hidden: true }),
  text('Bluetooth LE Pair Action', '', { writeOnly: true, hidden: true }),

  compound(
    'Provision Server',
    [
      choice('Provision Server Mode', ['Auto', 'Manual', 'Disable'], 'Disable'),
      choice('Provision Server Type', ['https', 'cloud', 'ftps'], 'https'),
      text('Provision Server URL', '', { format: 'url' }),
      text('Provision Server Username'),
      text('Provision Server Password', '', writeOnly),
    ],
    { typed: true },
  ),
  text('Config File', '', { takesMs: 1500 }),
  compound('General', [
    toggle('General Disable USB A Ports', false),
    choice('General NTP Mode', ['auto', 'manual', 'off'], 'auto'),
    text('General NTP Server', '', { format: 'url' }),
    text('General Device Name'),
  ]),

  compound('Cert Info', [list('Cert Info Info', [])], readOnly),
  toggle('Server CA Validation Enable', true),
  compound(
    'Install Cert',
    [text('CertificateBytes', '', writeOnly), text('CertificateType', '', writeOnly), text('CertificatePassword', '', writeOnly)],
    { takesMs: 1200 },
  ),
  // A device deletes certificates by one of these three settings, and lacks the others.
  text('Cert Delete Name', '', writeOnly),
  text('CA Delete Name', '', writeOnly),
  text('CA Delete CA Type', '', writeOnly),
  // A device has one of these for each kind of certificate that it accepts.
  text('Provision Client Cert', '', writeOnly),
  text('Certificate', '', writeOnly),
  text('Provision Pem', '', writeOnly),
  text('Provision Server CA', '', writeOnly),
  text('CA Cert', '', writeOnly),
  text('WiFi Client Cert', '', writeOnly),
  text('WiFi CA Cert', '', writeOnly),
  compound('CSR Info Provision', requestFields()),
  compound(
    'CreateCSR',
    requestFields().map((field) => ({ ...field, writeOnly: true })),
  ),
  text('CSR File Provision', '', readOnly),

  compound('SCEP', [
    toggle('SCEP Enabled', false),
    text('SCEP Status', 'Not enrolled', readOnly),
    text('SCEP Server URL', '', { format: 'url' }),
    text('SCEP Challenge Password', '', writeOnly),
    text('SCEP CA Profile'),
    range('SCEP Enrollment Retry', 2, [0, 10]),
    range('SCEP Renewal Days', 14, [1, 90]),
    range('SCEP Renewal Percentage', 0, [50, 95, 5]),
    range('SCEP Renewal Retry', 2, [0, 10]),
    text('SCEP Common Name'),
    text('SCEP Country', '', { format: 'country' }),
    text('SCEP State'),
    text('SCEP Locality'),
    text('SCEP Organization'),
    text('SCEP Unit'),
    text('SCEP Email'),
    text('SCEP SAN Additional Name'),
    address('SCEP SAN IPv4 Address'),
    choice('SCEP Key Size', ['2048', '3072', '4096'], '2048'),
  ]),

  compound(
    'Remote Logging',
    [
      toggle('Remote Logging Enable', false),
      choice('Remote Logging Protocol', ['UDP', 'TCP', 'TLS'], 'UDP'),
      address('Remote Logging Address'),
      range('Remote Logging Port', 514, [1, 65535]),
      choice('Remote Logging Status', ['registered', 'unreachable', 'disabled', 'unknown'], 'disabled', readOnly),
    ],
    { typed: true },
  ),
  action('Admin Restore Defaults'),
]

/** Settings of room devices: first-time configuration, administration, networks and certificates. */
export const roomSettings: Setting[] = settings.map((setting) => ({ ...setting, quiet: true }))
