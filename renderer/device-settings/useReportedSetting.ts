import type { UiSetting } from '#shared/device-settings/types'
import { useAppSelector } from '../state'
import { selectMemoizedDeviceSetting } from './selectors'

/** A setting as the device reports it, whatever the user has asked for since. */
export const useReportedSetting = (deviceId: string | null, name: string): UiSetting | undefined =>
  useAppSelector((state) => selectMemoizedDeviceSetting(state, deviceId, name))
