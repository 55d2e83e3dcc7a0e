import { applicationSettingIds, isLocked } from '#shared/app-settings/table'
import { SettingStatus } from '#shared/constants/settings'
import { setSettingMetadata } from '#shared/slices/appSettings'
import type { AppStore } from '#shared/store/store'

/** Pages that the organisation can hide. Users have no switch to bring them back. */
export const HIDEABLE_PAGES = ['EnableCalendarWidget', 'EnableWellbeingWidget'] as const

/** Gives back to the user every application setting that the organisation had locked. */
export function clearPolicyLocks(store: AppStore): void {
  for (const settingName of applicationSettingIds) {
    const { meta } = store.getState().appSettingsReducer[settingName]
    if (!isLocked(meta)) continue
    const others = meta.statuses?.filter((status) => status !== SettingStatus.DeviceSettingsPolicy)
    store.dispatch(setSettingMetadata({ settingName, meta: { statuses: others, disabled: false } }))
  }
}
