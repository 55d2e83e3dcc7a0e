import { getDeviceSetting } from '../ocs/requests'

/** A network takes a while to come up, sometimes longer. */
const READINGS_MS = [3000, 10_000]

/** Reads what a device says about its network, once it has had time to change it. */
export function readLater(deviceId: string, name: string): void {
  for (const ms of READINGS_MS) setTimeout(() => getDeviceSetting(deviceId, name), ms)
}
