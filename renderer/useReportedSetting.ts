import type { UiSetting } from '#shared/device-settings/types'
import { selectMemoizedDeviceSetting } from './device-settings/selectors'
import { useAppSelector } from './state'

/** A setting as the device reports it, whatever the user has asked for since. */
export const useReportedSetting = (deviceId: string | null, name: string): UiSetting | undefined =>
  useAppSelector((state) => selectMemoizedDeviceSetting(state, deviceId, name))
