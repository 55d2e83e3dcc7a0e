import type { UiSetting } from '#shared/device-settings/types'
import { useAppSelector } from '../state'
import { selectMemoizedDeviceSetting } from './selectors'

/**
 * A setting as the device reports it, for what only the device changes, such as a status. Read a setting that the user
 * can change with `useDeviceSetting` of `wishes/wishes.ts`: it returns the new value at once, this one only when the
 * device reports it.
 */
export const useReportedSetting = (deviceId: string | null, name: string): UiSetting | undefined =>
  useAppSelector((state) => selectMemoizedDeviceSetting(state, deviceId, name))
