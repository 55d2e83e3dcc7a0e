import type { Device } from '../device'
import { Refused } from '../settings/write'
import type { Surroundings } from '../surroundings'
import { type Certificate, certificatesOf } from './certificates'

/** Products that call every Wi-Fi certificate by the same id, and use the one that was installed last. */
const builtInWifi = { products: ['92b2', '9217'], id: 'varnel_wifi' }

export interface SignIn {
  method: string
  identity: string
  password: string
  client?: Certificate
  authority?: Certificate
}

/** The certificate that a client names when it sets up a network; none for an empty text. */
export function chosenCertificate(device: Device, id: string, wifiUsage?: string): Certificate | undefined {
  if (id === '') return undefined
  const certificates = certificatesOf(device)
  const found =
    wifiUsage && builtInWifi.products.includes(device.record.pid ?? '')
      ? id === builtInWifi.id && certificates.findLast(({ usage }) => usage === wifiUsage)
      : certificates.find((certificate) => certificate.id === id)
  if (!found) throw new Refused(`There is no certificate "${id}"`)
  return found
}

/** Whether the network accepts the device, and the device accepts the network. */
export function letsIn({ account, authority }: Surroundings, signIn: SignIn): boolean {
  if (signIn.authority && signIn.authority.issueTo !== authority) return false
  if (signIn.method === 'TLS') return signIn.client?.issuer === authority
  return signIn.method !== 'NONE' && signIn.identity === account.user && signIn.password === account.password
}
