import { setApplicationSettingsBulk } from '#shared/app-settings/settings'
import { hydrateAdminConfig } from '#shared/slices/adminConfig'
import type { AppSettingsState } from '#shared/slices/appSettings'
import { getCloudSettings, setCloudSettings } from '#shared/slices/cloudEnvironment'
import { type DeviceImageUrl, upsertDeviceImageUrls } from '#shared/slices/devices'
import { hydrateDismissedIds } from '#shared/slices/meetings'
import { hydrateRegistryConfig } from '#shared/slices/registry'
import { defaultWellbeingConfig, setWellbeing, type WellbeingConfig } from '#shared/slices/wellbeing'
import { store } from '#shared/store/store'
import { loadAdminConfig } from '../policy/admin-config'
import { getDefaultEnvironmentConfig } from '../policy/cloud-environment'
import { getRegistryConfig } from '../policy/registry-config'
import { loadApplicationSettings, writeApplicationSettings } from '../storage/application-settings'
import { deviceImageUrlsFile, meetingsFile, settingsFile } from '../storage/files'
import * as forms from './forms'
import type { PersistenceConfig } from './persistence-manager'
import { handleRestoreDefaults } from './restore-defaults'
import { loadSession, persistSession } from './session'

const { dispatch } = store

/** What the host knows from earlier runs and from the machine, in the order in which it is loaded. */
export const PERSISTED_SLICES: PersistenceConfig[] = [
  { id: 'adminConfig', load: () => dispatch(hydrateAdminConfig(loadAdminConfig())) },
  { id: 'registry', load: () => dispatch(hydrateRegistryConfig(getRegistryConfig())) },
  {
    id: 'applicationSettings',
    load: () => setApplicationSettingsBulk(loadApplicationSettings()),
    selector: (state) => state.appSettingsReducer,
    persist: (settings: AppSettingsState) =>
      settings.RestoreDefaults.value === true ? handleRestoreDefaults() : writeApplicationSettings(settings),
  },
  {
    id: 'deviceImageUrls',
    load: () => dispatch(upsertDeviceImageUrls(deviceImageUrlsFile().get('urls', forms.deviceImageUrls) ?? {})),
    selector: (state) => state.devicesReducer.deviceImageUrls,
    persist: (urls: Record<string, DeviceImageUrl>) => deviceImageUrlsFile().set({ urls }),
  },
  {
    id: 'authSession',
    load: loadSession,
    selector: (state) => state.sessionReducer,
    persist: persistSession,
  },
  { id: 'cloudConfig', load: () => dispatch(setCloudSettings(getCloudSettings(getDefaultEnvironmentConfig()))) },
  {
    id: 'meetingsConfig',
    load: () => dispatch(hydrateDismissedIds(meetingsFile().get('dismissedIds', forms.dismissedIds) ?? [])),
    selector: (state) => state.meetingsReducer.dismissedIds,
    persist: (dismissedIds: string[]) => meetingsFile().set({ dismissedIds }),
  },
  {
    id: 'wellbeingConfig',
    load: () => dispatch(setWellbeing(settingsFile().get('wellbeing', forms.wellbeing) ?? defaultWellbeingConfig())),
    selector: (state) => state.wellbeingReducer.wellbeing,
    persist: (wellbeing: WellbeingConfig) => settingsFile().set({ wellbeing }),
  },
]
