import type { SimpleValue } from '#shared/device-settings/values'
import { store } from '#shared/store/store'
import { readDeviceSetting } from './requests'

// What a device has accepted is newer than what it reports, which may follow seconds later.

type Values = Partial<Record<string, SimpleValue>>

const accepted = new Map<string, Values>()
/** What a device still reports otherwise after this time has changed again since. */
const LAG_MS = 60_000

const keyOf = (deviceId: string, name: string) => `${deviceId}\n${name}`

/** By member: what a setting will be once the device reports it. */
export const acceptedValues = (deviceId: string, name: string): Values => accepted.get(keyOf(deviceId, name)) ?? {}

/** A device that left a write without an answer may have taken that. What it tells now is newer than what it accepted before. */
export async function readAfterSilence(deviceId: string, name: string, reportedBy = name): Promise<void> {
  if (await readDeviceSetting(deviceId, reportedBy)) accepted.delete(keyOf(deviceId, name))
}

/** Keeps what a device has accepted until it reports the same. */
export function keepAccepted(deviceId: string, name: string, values: Values, isReported: (values: Values) => boolean): void {
  const key = keyOf(deviceId, name)
  const kept = { ...accepted.get(key), ...values }
  accepted.set(key, kept)
  const forget = () => {
    clearTimeout(timer)
    unsubscribe()
    if (accepted.get(key) === kept) accepted.delete(key)
  }
  const timer = setTimeout(forget, LAG_MS)
  const unsubscribe = store.subscribe(() => isReported(kept) && forget())
}
