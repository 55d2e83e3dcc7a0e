import { log } from '../log'
import { setSetting } from '../slices/appSettings'
import { hydrateRegistryConfig } from '../slices/registry'
import type { ListenerGroup, RegisterListener } from './registration'
import { languageEffect, type SettingEffects, settingListeners } from './setting-effects'

/** The host's log file, as far as the application settings decide about it. */
export interface LogFile {
  setLevel(level: string): void
}

const ListenerName = 'Application Settings Listener'

/** Without a sign-in the installation decides about data sharing. */
const loginlessDataSharing: RegisterListener = (add) =>
  add({
    actionCreator: hydrateRegistryConfig,
    effect: ({ payload: { tenantToken, noDataMode } }, { dispatch }) => {
      if (!tenantToken) return
      log.info(`[${ListenerName}] Loginless registry loaded, setting ShareData to ${!noDataMode}`)
      dispatch(setSetting({ settingName: 'ShareData', value: !noDataMode }))
    },
  })

export function appSettingsListener(logFile: LogFile): ListenerGroup {
  const MainSettingsEffects: SettingEffects = {
    Language: languageEffect,
    LogLevel: (level) => logFile.setLevel(String(level)),
  }
  return {
    ListenerName,
    listeners: [...settingListeners(ListenerName, MainSettingsEffects), loginlessDataSharing],
  }
}
