import type { RootState } from '#shared/store/store'
import { selectIsCloudManagedDock } from '#shared/updates/offers'
import { selectDeviceDfuStatus } from '../../devices/selectors'

/** The firmware update to show on the device's page; the organisation sees to its docks by itself. */
export const selectShownUpdate = (state: RootState, deviceId: string) =>
  selectIsCloudManagedDock(state, deviceId) ? undefined : selectDeviceDfuStatus(state, deviceId)
