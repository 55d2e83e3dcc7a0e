import {
  DEVICE_SETTING_WIFI_CONNECT_PARAM_CA_CERT,
  DEVICE_SETTING_WIFI_CONNECT_PARAM_CLIENT_CERT,
  DEVICE_SETTING_WIFI_EAP_METHOD_NONE,
  DEVICE_SETTING_WIFI_EAP_METHOD_PEAP,
  DEVICE_SETTING_WIFI_EAP_METHOD_PWD,
  DEVICE_SETTING_WIFI_EAP_METHOD_TLS,
  DEVICE_SETTING_WIFI_EAP_METHOD_TTLS,
  DEVICE_SETTING_WIFI_SECURITY_MODE_EAP,
  DEVICE_SETTING_WIFI_SECURITY_MODE_PSK,
  DEVICE_SETTING_WIFI_SECURITY_MODE_WEP,
} from '#shared/constants/device-settings'
import { DO_NOT_VALIDATE } from './certificate-options'

// How a room device joins a Wi-Fi network.

const param = (name: string) => `WiFi Connect Param ${name}`
const params = (...names: string[]) => names.map(param)

export const SECURITY_TYPE = param('Security Type')
export const PASSWORD = param('Password')
export const EAP_METHOD = param('Eap Method')
export const PHASE_2 = param('Phase2')
export const AUTO_CONNECT = param('Auto Connect')
export const DHCP = param('DHCP')
export const IP_ADDRESS = param('IP Address')

export const ADDRESS_PARTS = { address: IP_ADDRESS, mask: param('Subnet Mask'), gateway: param('Gateway') }
export const STATIC_ADDRESS = params('IP Address', 'Gateway', 'Subnet Mask', 'DNS1', 'DNS2')
export const OPTIONAL = params('DNS1', 'DNS2', 'Anonymous Identity')

const SECURITY_FIELDS: Partial<Record<string, readonly string[]>> = {
  [DEVICE_SETTING_WIFI_SECURITY_MODE_WEP]: [PASSWORD],
  [DEVICE_SETTING_WIFI_SECURITY_MODE_PSK]: [PASSWORD],
  [DEVICE_SETTING_WIFI_SECURITY_MODE_EAP]: [EAP_METHOD],
}
const EAP_FIELDS: Partial<Record<string, readonly string[]>> = {
  [DEVICE_SETTING_WIFI_EAP_METHOD_NONE]: [PASSWORD],
  [DEVICE_SETTING_WIFI_EAP_METHOD_PWD]: params('Password', 'Identity'),
  [DEVICE_SETTING_WIFI_EAP_METHOD_TLS]: params('Client Cert', 'CA Cert', 'Identity'),
  [DEVICE_SETTING_WIFI_EAP_METHOD_PEAP]: params('Password', 'CA Cert', 'Phase2', 'Identity', 'Anonymous Identity'),
  [DEVICE_SETTING_WIFI_EAP_METHOD_TTLS]: params('Password', 'CA Cert', 'Phase2', 'Identity', 'Anonymous Identity'),
}

/** The fields for signing in to a network with this kind of security. */
export function signInFields(securityType: string, eapMethod: string): readonly string[] {
  const fields = SECURITY_FIELDS[securityType.toUpperCase()] ?? []
  return fields.includes(EAP_METHOD) ? [...fields, ...(EAP_FIELDS[eapMethod.toUpperCase()] ?? [])] : fields
}

/** The second phases that go with an EAP method. */
export const phase2Choices = (eapMethod: string, possibleValues: readonly string[] = []): readonly string[] =>
  eapMethod.toUpperCase() === DEVICE_SETTING_WIFI_EAP_METHOD_PEAP ? ['NONE', 'MSCHAPV2', 'GTC'] : eapMethod ? possibleValues : []

/** These products have a certificate built in, which they know only as "varnel_wifi". */
const VARNEL_WIFI_DEVICE_PIDS = ['92b2', '9217']
const VARNEL_WIFI_CERT_ID = 'varnel_wifi'
const CERTIFICATES = [DEVICE_SETTING_WIFI_CONNECT_PARAM_CA_CERT, DEVICE_SETTING_WIFI_CONNECT_PARAM_CLIENT_CERT]

/** The value of a field as the device wants it. */
export function toWifiValue<Value>(name: string, value: Value, productId = ''): Value | string {
  if (!CERTIFICATES.includes(name)) return value
  if (value === DO_NOT_VALIDATE) return ''
  return value && VARNEL_WIFI_DEVICE_PIDS.includes(productId.toLowerCase()) ? VARNEL_WIFI_CERT_ID : value
}
