import { buildSettingsPayload, selectAllApplicationSettings } from '#shared/app-settings/settings'
import type { ListenerGroup, RegisterListener } from '#shared/listeners/registration'
import { languageEffect, type SettingEffect, type SettingEffects, settingListeners } from '#shared/listeners/setting-effects'
import { log } from '#shared/log'
import { setUsePreloadFlagForStartupValue } from '#shared/slices/appSettings'
import { updateSessionIotSession } from '#shared/slices/session'
import { AnalyticsEventHelper } from '../analytics/event-helper'
import { desktopBridge } from '../bridge'
import { send } from '../ocs/requests'

const ListenerName = 'Application Settings Listener'

/** Writing the setting is how the calendar's button asks: with the connected account to disconnect, else to connect. */
const connectOrDisconnectCalendar: SettingEffect = (account, { dispatch }) => {
  new AnalyticsEventHelper(dispatch).buttonClick('button_sync_calendar', '/settings', 'settings', { origin: 'listener' })
  if (account) desktopBridge.disconnectCalendar()
  else desktopBridge.connectCalendar()
}

/** Once the user has decided about the start, machines that came with the application no longer decide for them. */
const unlockStartupSettings: SettingEffect = (_value, { dispatch }) => {
  log.info(`[${ListenerName}] Reset UsePreloadStartupValue to value "preloadUnlocked"`)
  dispatch(setUsePreloadFlagForStartupValue('preloadUnlocked'))
}

const RendererSettingsEffects: SettingEffects = {
  Calendar: connectOrDisconnectCalendar,
  Language: languageEffect,
  LaunchOnStartup: unlockStartupSettings,
  LaunchMinimized: unlockStartupSettings,
}

/** What is loaded at start comes before the device service listens, which hears of it once the cloud is connected. */
const tellOfChanges: Parameters<typeof settingListeners>[2] = (entries, { getState }) => {
  const state = getState()
  const settings = buildSettingsPayload(entries, state)
  if (settings.length === 0 || !state.serviceStatusReducer.ocsRegistered) return
  log.info(`[${ListenerName}] Notifying OCS of app setting change: ${settings.map(({ name }) => name).join(', ')}`)
  send({ type: 'AppSettingsUpdated', settings })
}

const tellOfAllSettings: RegisterListener = (add) =>
  add({
    actionCreator: updateSessionIotSession,
    effect: ({ payload }, { getState }) => {
      if (payload.connectionState !== 'Connected') return
      log.info(`[${ListenerName}] IoT connection state connected, sending all app settings to OCS`)
      send({ type: 'AppSettingsUpdated', settings: selectAllApplicationSettings(getState()) })
    },
  })

export const appSettingsListener: ListenerGroup = {
  ListenerName,
  listeners: [...settingListeners(ListenerName, RendererSettingsEffects, tellOfChanges), tellOfAllSettings],
}
