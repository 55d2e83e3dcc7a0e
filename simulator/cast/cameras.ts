import { PASSWORD_FTC_DEFAULT } from '#shared/constants/passwords'
import { Device } from '../device'
import { productImages } from '../pictures'
import { hidden, take } from '../settings/library'

const releaseNoteUrl = 'https://example.com/vexo/release-notes'
const movement = ['Pan', 'Tilt', 'Zoom', 'Favorites']
const picture = ['Brightness', 'Contrast', 'Saturation', 'Sharpness', 'White Balance']
const framing = ['Camera Tracking Mode', 'Tracking Speed', 'Frame Size', 'Maximum Zoom', 'Camera Movement']
const perimeter = [
  'Vexo Perimeter - Enable',
  'Vexo Perimeter - Width',
  'Vexo Perimeter - Front',
  'Vexo Perimeter - Depth',
  'Vexo Perimeter - Metric',
]
const presenter = [
  ...['Left', 'Right', 'Top', 'Bottom'].map((edge) => `Presenter Tracking Stage Frame ${edge}`),
  ...['Left', 'Right', 'Top', 'Bottom'].map((edge) => `Presenter Tracking Track Zone ${edge}`),
  'Presenter Tracking Frame Capture',
  'Single Frame Capture 1080p',
]
const identity = ['Hardware Revision String', 'Quick Start URL', 'User Guide URL']

export const camera = (): Device =>
  new Device({
    record: { deviceId: 'camera', productName: 'Vexo Ostra 8', deviceType: 'Camera', pid: 'e008', firmwareVersion: '1.3.0552' },
    offer: { version: '1.4.0010', releaseNoteUrl, statuses: ['AvailableFirmwareVersionHigher'] },
    images: productImages.catalogued('camera'),
    settings: take([
      ...identity,
      ...movement,
      ...picture,
      'HDR',
      'Backlight Compensation',
      'Image Mirror/Flip',
      'Focus',
      'Exposure',
      'Gain',
      'Custom Name',
      'Anti-flicker (50Hz / 60Hz) solution',
      'Factory Reset',
      'System Log',
    ]),
  })

const configuration = `<?xml version="1.0" encoding="UTF-8"?>
<configuration product="Varnel Room" version="4.1">
  <general ntpMode="auto" usbPorts="on"/>
  <network dhcp="on" lldp="on"/>
  <provisioning mode="Disable"/>
</configuration>
`
const builtInCertificate = {
  id: 'built-in',
  issueTo: 'Varnel Room 00:1B:44:7A:52:C8',
  issuer: 'Vexo Device Authority',
  validDate: '2041-03-31',
  type: 'Client',
  usage: 'ProvisionClient',
  detail: 'Subject: CN=Varnel Room 00:1B:44:7A:52:C8\nIssuer: CN=Vexo Device Authority\nKey: RSA 2048\nValid until: 2041-03-31',
}

/** New from the box: everything about it still has to be set up. */
export const videoBar = (): Device =>
  new Device({
    record: {
      deviceId: 'bar',
      productName: 'Vexo Varnel Room',
      deviceType: 'Camera',
      pid: '92b2',
      firmwareVersion: '4.1.0.382',
      connectionDetails: [{ type: 'USB', handledBy: 'Room Control' }],
    },
    adminPassword: PASSWORD_FTC_DEFAULT,
    images: productImages.ranked('bar'),
    settings: [
      ...take(
        [
          ...identity,
          ...movement,
          ...picture,
          ...framing,
          ...perimeter,
          'Presenter Tracking',
          'Enable Participant Counting',
          'Anti-flicker (50Hz / 60Hz) solution',
          'Audio Sorvane',
          'Audio Sorvane Sensitivity',
          'Audio Calmure AI',
          '0xC17',
          'Audio Bass',
          'Audio Treble',
          'Audio Volume',
          'Enable Auto Mic Switching',
          'Audio USB Async Audio',
          'WiFi Status',
          'WiFi',
          'WiFi Available SSID Info',
          'WiFi Saved SSID Info',
          'LAN Status',
          'LAN',
          'LAN 8021x',
          'LAN Web Proxy',
          'LAN Web Proxy PAC Status',
          'Bluetooth Enable',
          'Bluetooth Autopair Enable',
          'Bluetooth BLE Enable',
          'Bluetooth Pair Action',
          'Bluetooth LE Pair Action',
          'Login Password',
          'Change password',
          'Device Info',
          'Provision Server',
          'Config File',
          'General',
          'General Country Region',
          'Cert Info',
          'Server CA Validation Enable',
          'Install Cert',
          'Cert Delete Name',
          'Provision Server CA',
          'Provision Client Cert',
          'WiFi CA Cert',
          'WiFi Client Cert',
          'CSR Info Provision',
          'CreateCSR',
          'CSR File Provision',
          'SCEP',
          'Remote Logging',
          'Restart Device',
          'Admin Restore Defaults',
          'System Log',
          'Core Dump Log',
        ],
        {
          'General Device Name': 'Vexo Varnel Room',
          'LAN Connect Status': 'link_ready',
          'Config File': configuration,
          'Cert Info Info': [builtInCertificate],
        },
      ),
      ...take(['If Need OOB Result'], { 'If Need OOB Result': true }),
      ...hidden(take([...presenter, 'Factory Reset'])),
    ],
  })
