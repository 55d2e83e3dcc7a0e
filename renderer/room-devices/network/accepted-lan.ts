import { DEVICE_SETTING_LAN, DEVICE_SETTING_LAN_STATUS } from '#shared/constants/device-settings'
import { store } from '#shared/store/store'
import { selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { acceptedValues, keepAccepted } from '../../ocs/accepted'
import type { MemberValues } from '../form/members'
import { tellsLanValues } from './lan'

// What a device has accepted for its wired network, whose status tells it later.

export const acceptedLanValues = (deviceId: string): MemberValues => acceptedValues(deviceId, DEVICE_SETTING_LAN)

/** Keeps what a device has accepted until the status of its network tells the same. */
export const acceptLanValues = (deviceId: string, values: MemberValues): void =>
  keepAccepted(deviceId, DEVICE_SETTING_LAN, values, (kept) =>
    tellsLanValues(selectMemoizedDeviceSetting(store.getState(), deviceId, DEVICE_SETTING_LAN_STATUS), kept),
  )
