import { type ApplicationSettingId, applicationSettingIds, isApplicationSettingId } from '#shared/app-settings/table'
import type { AppListenerApi, ListenerGroup } from '#shared/listeners/registration'
import { log } from '#shared/log'
import type { Outgoing } from '#shared/ocs/messages'
import { type AppSettingsState, setSetting, setSettingsBulk, type SettingEntry } from '#shared/slices/appSettings'
import { updateSessionIotSession } from '#shared/slices/session'
import type { RootState } from '#shared/store/store'
import type { Send } from '../ocs/send'

const ListenerName = 'Application Settings Listener'

type SettingReport = Outgoing<'AppSettingsUpdated'>['settings'][number]

const asText = (value: unknown): string | undefined => {
  if (value == null) return undefined
  return typeof value === 'object' ? JSON.stringify(value) : String(value)
}

function report(settings: AppSettingsState, id: ApplicationSettingId, noChoice?: string[]): SettingReport {
  const { meta, value } = settings[id]
  const { dataType, possibleValues } = meta
  return {
    name: id,
    value: asText(value),
    constraints: { dataType, possibleValues: possibleValues ? [...possibleValues] : noChoice },
  }
}

/** The settings that an action changed, with the values they now have. */
const buildSettingsPayload = (entries: readonly SettingEntry[], { appSettingsReducer }: RootState): SettingReport[] =>
  entries
    .map(({ settingName }) => settingName)
    .filter(isApplicationSettingId)
    .map((id) => report(appSettingsReducer, id))

/** Leaves out settings that have never been set. */
const selectAllApplicationSettings = ({ appSettingsReducer }: RootState): SettingReport[] =>
  applicationSettingIds.filter((id) => appSettingsReducer[id].value !== undefined).map((id) => report(appSettingsReducer, id, []))

/** Tells the device service the application's settings, and each change of them. */
export function settingReports(send: Send): ListenerGroup {
  /** Leaves out what changes before the service is connected: `tellOfAllSettings` sends it later. */
  const tellOfChanges = ({ payload }: { payload: SettingEntry | SettingEntry[] }, { getState }: AppListenerApi): void => {
    const state = getState()
    const settings = buildSettingsPayload([payload].flat(), state)
    if (settings.length === 0 || !state.serviceStatusReducer.ocsRegistered) return
    log.info(`[${ListenerName}] Notifying OCS of app setting change: ${settings.map(({ name }) => name).join(', ')}`)
    send({ type: 'AppSettingsUpdated', settings })
  }

  const tellOfAllSettings = ({ payload }: ReturnType<typeof updateSessionIotSession>, { getState }: AppListenerApi): void => {
    if (payload.connectionState !== 'Connected') return
    log.info(`[${ListenerName}] IoT connection state connected, sending all app settings to OCS`)
    send({ type: 'AppSettingsUpdated', settings: selectAllApplicationSettings(getState()) })
  }

  return {
    ListenerName,
    listeners: [
      (add) => add({ actionCreator: setSetting, effect: tellOfChanges }),
      (add) => add({ actionCreator: setSettingsBulk, effect: tellOfChanges }),
      (add) => add({ actionCreator: updateSessionIotSession, effect: tellOfAllSettings }),
    ],
  }
}
