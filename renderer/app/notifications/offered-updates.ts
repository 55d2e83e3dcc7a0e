import { selectAvailableAppSoftwareUpdate } from '#shared/app-settings/selectors'
import type { AvailableSoftwareUpdateRecord, DeviceRecord } from '#shared/slices/devices'
import type { RootState } from '#shared/store/store'
import { selectIsCloudManagedDock } from '../../devices/selectors'
import { isUpdateAvailable } from '../../updates/status'

/** The application's own update, unless the user has put it off. */
export function selectOfferedAppUpdate(state: RootState): AvailableSoftwareUpdateRecord | null {
  const update = selectAvailableAppSoftwareUpdate(state)
  const isOffered = isUpdateAvailable(update?.statuses) && state.appSettingsReducer.acknowledgedAppUpdate !== update?.availableVersion
  return isOffered ? update : null
}

/** Devices whose offered firmware waits for the user, in the order of the offers. A new list at every call. */
export function selectOfferedDeviceUpdates(state: RootState): DeviceRecord[] {
  const { devices, deviceDFUStatuses, acknowledgedUpdates } = state.devicesReducer
  return Object.entries(deviceDFUStatuses).flatMap(([deviceId, offer]) => {
    const device = devices.find((candidate) => candidate.deviceId === deviceId)
    const isOffered =
      device &&
      (device.attached || device.dfuMode) &&
      isUpdateAvailable(offer.statuses) &&
      acknowledgedUpdates[deviceId] !== offer.version &&
      !selectIsCloudManagedDock(state, deviceId)
    return isOffered ? [device] : []
  })
}

export const selectHasOfferedDeviceUpdate = (state: RootState): boolean =>
  selectOfferedDeviceUpdates(state).some(({ attached }) => attached)
