import { expect, test } from 'vitest'
import { defaultAdminConfig, hydrateAdminConfig } from '../slices/adminConfig'
import { setSetting, setSettingMetadata, setSettingsBulk } from '../slices/appSettings'
import { defaultRegistryConfig, hydrateRegistryConfig } from '../slices/registry'
import { rootReducer, type RootState } from '../store/root-reducer'

const yes = { settingName: 'ShareData', value: true } as const
const no = { ...yes, value: false }
const lock = setSettingMetadata({ settingName: 'ShareData', meta: { disabled: true, statuses: ['DeviceSettingsPolicy'] } })
const networkMode = hydrateAdminConfig({ ...defaultAdminConfig(), networkMode: true })
const noData = hydrateRegistryConfig({ ...defaultRegistryConfig(), noDataMode: true })

test.each([
  ['on when the user agrees', [setSetting(yes)], true],
  ['off when the installer has forbidden it', [noData, setSetting(yes)], false],
  ['off when the installer has forbidden it, even if a file says yes', [noData, setSettingsBulk([yes])], false],
  ['off when the administrator switches the cloud off', [setSetting(yes), networkMode], false],
  ['off when the organisation has locked it off, even if the user agrees', [setSetting(no), lock, setSetting(yes)], false],
  ['on when the organisation has locked it on', [setSetting(yes), lock, setSettingsBulk([yes])], true],
  ['off when the organisation has locked it on and then switches it off', [setSetting(yes), lock, setSetting(no)], false],
])('data sharing is %s', (_what, actions, isShared) => {
  const state = [{ type: 'start' }, ...actions].reduce<RootState | undefined>(rootReducer, undefined)
  expect(state?.appSettingsReducer.ShareData.value).toBe(isShared)
})
