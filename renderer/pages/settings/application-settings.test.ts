import { expect, test } from 'vitest'
import { setSetting, setSettingMetadata } from '#shared/slices/appSettings'
import { store } from '#shared/store/store'
import { categoriseApplicationSettings, selectSettingsContext } from './application-settings'

type Context = Parameters<typeof categoriseApplicationSettings>[1]

const categories = (context: Partial<Context> = {}) => {
  const state = store.getState()
  return categoriseApplicationSettings(state.appSettingsReducer, { ...selectSettingsContext(state), ...context })
}
const rows = (context?: Partial<Context>) => categories(context).flatMap(({ settings }) => settings)
const row = (id: string, context?: Partial<Context>) => rows(context).find((setting) => setting.id === id)

test.each<[string, Partial<Context>, string[]]>([
  ['at first', {}, []],
  ['to whom is signed in', { isLoggedIn: true }, ['ShareData']],
  ['without sign-in', { isLoginLess: true }, ['ShareData']],
  ['without the widgets', { hasCalendar: false, hasWellbeing: false }, ['Calendar', 'Wellbeing']],
  ['without a network', { networkMode: true }, ['TenantInvitations']],
])('%s some rows are left out', (_case, context, missing) => {
  store.dispatch(setSettingMetadata({ settingName: 'TenantInvitations', meta: { hidden: false } }))
  const all = rows().map(({ id }) => id)
  expect(rows(context).map(({ id }) => id)).toEqual(all.filter((id) => !missing.includes(id)))
})

test.each<[string, Partial<Context>, string, object]>([
  ['the user', {}, 'LaunchOnStartup', { value: true, meta: { disabled: false } }],
  ['the administrator', { launchAtStartup: false }, 'LaunchOnStartup', { value: false, meta: { disabled: true } }],
  ['the tenant', { isLoginLess: true, launchAtStartup: false }, 'LaunchOnStartup', { value: true, meta: { disabled: true } }],
  ['the other setting', { startsWithSystem: false }, 'LaunchMinimized', { meta: { disabled: true, statuses: undefined } }],
  [
    'the user of a machine with the application on it',
    { startsWithSystem: false, isStartupLocked: true },
    'LaunchMinimized',
    { meta: { disabled: false } },
  ],
  ['no network', { networkMode: true }, 'Calendar', { meta: { disabled: true, statuses: ['DeviceSettingsPolicy'] } }],
  ['the user where no data may be shared', { noDataMode: true }, 'Calendar', { meta: { disabled: false } }],
])('%s decides', (_who, context, id, expected) => {
  store.dispatch(setSetting({ settingName: 'LaunchOnStartup', value: true }))
  expect(row(id, context)).toMatchObject(expected)
})

test('the row of a reminder shows whether it comes, and is locked only where the organisation keeps it from coming', () => {
  const reminder = (movement: Context['movement']) => row('Wellbeing', { movement })?.subsettings.find(({ id }) => id === 'VisionBreak')
  store.dispatch(setSettingMetadata({ settingName: 'VisionBreak', meta: { disabled: true, statuses: ['DeviceSettingsPolicy'] } }))
  expect(reminder(undefined)).toMatchObject({ value: true, meta: { disabled: false, statuses: undefined } })
  expect(reminder('switch')).toMatchObject({ value: false, meta: { disabled: false } })
  expect(reminder('organisation')).toMatchObject({ value: false, meta: { disabled: true, statuses: ['DeviceSettingsPolicy'] } })
})

test('one changed setting changes no record but its own', () => {
  const before = rows()
  store.dispatch(setSetting({ settingName: 'DeviceAlertsMute', value: false }))
  expect(
    rows()
      .filter((setting) => !before.includes(setting))
      .map(({ id }) => id),
  ).toEqual(['DeviceAlerts'])
})
