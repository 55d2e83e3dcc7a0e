import { selectSettingValue, toBoolean } from '#shared/app-settings/selectors'
import type { ApplicationSettingId } from '#shared/app-settings/table'
import type { ListenerGroup } from '#shared/listeners/registration'
import { languageEffect, type SettingEffect, type SettingEffects, settingListeners } from '#shared/listeners/setting-effects'
import { setLogLevel } from '#shared/log'
import { setSettingMetadata } from '#shared/slices/appSettings'
import { ALL_NOTIFICATIONS, DEVICE_NOTIFICATIONS, WELLNESS_NOTIFICATIONS } from '../notifications/notification-settings'

const ListenerName = 'Application Settings Listener'

const mastersOf = (row: ApplicationSettingId): ApplicationSettingId[] => {
  if (DEVICE_NOTIFICATIONS.includes(row)) return ['AllowNotification', 'DeviceAlerts']
  if (WELLNESS_NOTIFICATIONS.includes(row)) return ['AllowNotification', 'Wellbeing']
  return ['AllowNotification']
}

/** Hides each notification setting while one of the switches above it is off. */
const showNotificationRows: SettingEffect = (_value, { dispatch, getState }) => {
  const isOn = (id: ApplicationSettingId) => toBoolean(selectSettingValue(getState(), id) ?? true)
  for (const row of ALL_NOTIFICATIONS) {
    const hidden = !mastersOf(row).every(isOn)
    const isHidden = getState().appSettingsReducer[row].meta.hidden ?? false
    if (hidden !== isHidden) dispatch(setSettingMetadata({ settingName: row, meta: { hidden } }))
  }
}

const MainSettingsEffects: SettingEffects = {
  Language: languageEffect,
  AllowNotification: showNotificationRows,
  Wellbeing: showNotificationRows,
  DeviceAlerts: showNotificationRows,
  LogLevel: (level) => setLogLevel(String(level)),
}

export const appSettingsListener: ListenerGroup = {
  ListenerName,
  listeners: settingListeners(ListenerName, MainSettingsEffects),
}
