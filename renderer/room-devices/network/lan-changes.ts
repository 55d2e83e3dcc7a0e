import { DEVICE_SETTING_LAN, DEVICE_SETTING_LAN_STATUS } from '#shared/constants/device-settings'
import type { UiSetting } from '#shared/device-settings/types'
import { store } from '#shared/store/store'
import { selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { acceptedValues, keepAccepted } from '../../ocs/accepted'
import type { MemberValues } from '../form/members'
import { readUntil } from '../read-later'
import { readLanStatus, tellsLanValues } from './lan'

// What becomes of a change to the wired network after the device has accepted it.

export const acceptedLanValues = (deviceId: string): MemberValues => acceptedValues(deviceId, DEVICE_SETTING_LAN)

/** Keeps what a device has accepted until the status of its network tells the same. */
export const acceptLanValues = (deviceId: string, values: MemberValues): void =>
  keepAccepted(deviceId, DEVICE_SETTING_LAN, values, (kept) =>
    tellsLanValues(selectMemoizedDeviceSetting(store.getState(), deviceId, DEVICE_SETTING_LAN_STATUS), kept),
  )

/** A switch may take this long to shut out whom it doesn't know. */
const HOLD_MS = 10_000

/**
 * Whether a device that had a connection has one again after it was told to sign in otherwise: once the connection was lost
 * and is back, or has held.
 */
export async function getsConnection(deviceId: string, isWanted: () => boolean): Promise<boolean> {
  const start = Date.now()
  let wasLost = false
  const isBack = (status: UiSetting) => {
    const isConnected = readLanStatus(status).address !== undefined
    wasLost ||= !isConnected
    return isConnected && (wasLost || Date.now() - start >= HOLD_MS)
  }
  return (await readUntil(deviceId, DEVICE_SETTING_LAN_STATUS, isBack, isWanted)) !== undefined
}
