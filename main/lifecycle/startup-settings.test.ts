import { expect, test, vi } from 'vitest'
import { setLogWriter } from '#shared/log'
import { hydrateAdminConfig } from '#shared/slices/adminConfig'
import { setSettingsBulk } from '#shared/slices/appSettings'
import { hydrateRegistryConfig } from '#shared/slices/registry'
import { setTenantToken } from '#shared/slices/session'
import { rootReducer } from '#shared/store/root-reducer'
import { store } from '#shared/store/store'
import { showMainWindow } from '../windows/main-window'
import { applyStartupSettings, decideStartupSettings } from './startup-settings'

const login = vi.hoisted(() => ({ wasOpenedAtLogin: false }))
vi.mock('electron', () => ({
  app: {
    isPackaged: true,
    getPath: () => '/quorra',
    getName: () => 'Quorra',
    setLoginItemSettings: () => {},
    getLoginItemSettings: () => login,
  },
}))
vi.mock('../windows/main-window', () => ({ getMainWindow: () => ({}), showMainWindow: vi.fn() }))
setLogWriter(() => {})

const initial = rootReducer(undefined, { type: 'start' })
const admin = (policy: object) => hydrateAdminConfig({ ...initial.adminConfigReducer, ...policy })
const installer = (values: object) => hydrateRegistryConfig({ ...initial.registryReducer, ...values })
const user = (LaunchOnStartup: boolean, LaunchMinimized: boolean, UsePreloadFlagForStartupValue = 'preloadUnlocked') =>
  setSettingsBulk(
    Object.entries({ LaunchOnStartup, LaunchMinimized, UsePreloadFlagForStartupValue }).map(([settingName, value]) => ({
      settingName,
      value,
    })),
  )

test.each([
  ['the user decides', [user(true, false)], true, false],
  ['the installer may ask for a hidden start', [user(true, false), installer({ launchMinimized: true })], true, true],
  ['the administrator decides what he speaks of', [user(true, true), admin({ launchMinimized: false })], true, false],
  [
    'a machine that came with the application starts without it',
    [user(true, true, 'preloadLocked'), installer({ quorraPreloadedOnImage: true })],
    false,
    false,
  ],
  ['until the user has chosen', [user(true, true), installer({ quorraPreloadedOnImage: true })], true, true],
  [
    'sign-in-less mode overrules everyone',
    [user(false, false), admin({ launchAtStartup: false, launchMinimized: false }), setTenantToken('token')],
    true,
    true,
  ],
  ['also at its first start', [user(false, false), installer({ tenantToken: 'token' })], true, true],
  ['but not without a cloud', [user(true, false), installer({ tenantToken: 'token', noDataMode: true })], true, false],
])('%s', (_rule, actions, launchOnStartup, launchMinimized) => {
  const state = actions.reduce(rootReducer, initial)
  expect(decideStartupSettings(state)).toEqual({ launchOnStartup, launchMinimized })
})

test.each([
  ['win32', 'by the user', true, 'shown'],
  ['win32', 'at login', true, 'hidden'],
  ['darwin', 'by the user', false, 'shown'],
  ['darwin', 'by the user', true, 'hidden'],
] as const)('a minimised start on %s %s, with the licence accepted: %s, is %s', (platform, who, EulaAccepted, expected) => {
  vi.spyOn(process, 'platform', 'get').mockReturnValue(platform)
  vi.mocked(showMainWindow).mockClear()
  login.wasOpenedAtLogin = who === 'at login'
  const settings = { LaunchMinimized: true, EulaAccepted }
  store.dispatch(setSettingsBulk(Object.entries(settings).map(([settingName, value]) => ({ settingName, value }))))
  applyStartupSettings()
  expect(vi.mocked(showMainWindow).mock.calls.length > 0 ? 'shown' : 'hidden').toBe(expected)
})
