import type { Device } from '../device'
import { Refused, store } from '../settings/write'
import type { Rule } from './rule'

/** The settings in an exported configuration: none that suit only one room, and no passwords. */
const carried = [
  'General Disable USB A Ports',
  'General NTP Mode',
  'General NTP Server',
  'LLDP',
  'Provision Server Mode',
  'Provision Server Type',
  'Provision Server URL',
  'Provision Server Username',
  'Remote Logging Enable',
  'Remote Logging Protocol',
  'Remote Logging Address',
  'Remote Logging Port',
]

/** Devices with an imported configuration that they use from their next start. */
const waiting = new WeakSet<Device>()

const escapes: [string, string][] = [
  ['&', '&amp;'],
  ['<', '&lt;'],
  ['"', '&quot;'],
]
const escape = (text: string): string => escapes.reduce((result, [sign, name]) => result.replaceAll(sign, name), text)
const unescape = (text: string): string => escapes.reduceRight((result, [sign, name]) => result.replaceAll(name, sign), text)

const productOf = ({ record }: Device): string => record.originalProductName ?? record.productName

/** Updates the configuration that clients can export. */
export function describeConfiguration(device: Device): void {
  if (!device.find('Config File') || waiting.has(device)) return
  const lines = carried
    .filter((name) => device.find(name))
    .map((name) => `  <setting name="${name}">${escape(device.text(name))}</setting>`)
  const head = `<?xml version="1.0" encoding="UTF-8"?>\n<configuration product="${escape(productOf(device))}">`
  device.know({ 'Config File': [head, ...lines, '</configuration>', ''].join('\n') })
}

function applyText(device: Device, text: string): void {
  for (const [, name = '', value = ''] of text.matchAll(/<setting name="([^"]*)">([^<]*)<\/setting>/g)) {
    if (!carried.includes(name) || !device.find(name)) throw new Refused(`The configuration has an unknown setting "${name}"`)
    store(device.setting(name), unescape(value))
  }
}

export function startConfiguration(device: Device): void {
  if (!waiting.delete(device)) return
  const text = device.text('Config File')
  applyText(device, text)
  const password = /<administrator password="([^"]+)"\/>/.exec(text)?.[1]
  if (password) device.adminPassword = unescape(password)
}

export const configurationRules: Record<string, Rule> = {
  'Config File': ({ device, value, keep }) => {
    const text = String(value).trim()
    const product = /<configuration product="([^"]*)">/.exec(text)?.[1]
    if (!text.startsWith('<') || product === undefined || !text.endsWith('</configuration>')) throw new Refused('This is no configuration')
    if (unescape(product) !== productOf(device)) throw new Refused(`The configuration is of another product: ${unescape(product)}`)
    const restore = device.remember()
    applyText(device, text)
    restore()
    keep()
    waiting.add(device)
  },
}
