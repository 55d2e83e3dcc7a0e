import type { UiSetting } from '#shared/device-settings/types'
import { log } from '#shared/log'
import { translateBaseSetting } from '../device-settings/model'
import { getDeviceSetting, readDeviceSetting } from '../ocs/requests'

/** A network takes a while to come up, sometimes longer. */
const READINGS_MS = [3000, 10_000]

/** Reads what a device says about its network, once it has had time to change it. */
export function readLater(deviceId: string, name: string): void {
  for (const ms of READINGS_MS) setTimeout(() => getDeviceSetting(deviceId, name), ms)
}

const CONNECT_MS = 30_000
const READ_EVERY_MS = 1000

/**
 * Reads what a device says about its network until it has got where it should, and answers how many readings that took;
 * with nothing when it takes too long or nobody waits any more.
 */
export async function readUntil(
  deviceId: string,
  name: string,
  isThere: (status: UiSetting) => boolean,
  isWanted: () => boolean,
): Promise<number | undefined> {
  const deadline = Date.now() + CONNECT_MS
  for (let attempt = 1; Date.now() < deadline; attempt++) {
    await new Promise((resolve) => setTimeout(resolve, READ_EVERY_MS))
    if (!isWanted()) return undefined
    log.info(`Refreshing ${name.toLowerCase()} on device ${deviceId} attempt ${attempt}`)
    const record = await readDeviceSetting(deviceId, name)
    if (record && isThere(translateBaseSetting(record))) return attempt
  }
  return undefined
}
