import { beforeEach, expect, it } from 'vitest'
import { updateSetting, updateSettings, updateSettingsMetadata } from '#shared/slices/devices'
import { store } from '#shared/store/store'
import {
  selectCategorizedDeviceSettingsMetadata,
  selectDeviceSettingsMetadata,
  selectGeneralDeviceNameSetting,
  selectMemoizedDeviceSetting,
} from './selectors'

const deviceId = 'bar'
const entry = (name: string, type = 'bool', more = {}) => ({ name, meta: { type, visible: true, enabled: true, ...more } })
const state = () => store.getState()
const setting = (name: string) => selectMemoizedDeviceSetting(state(), deviceId, name)

beforeEach(() => {
  const generalMembers = [{ name: 'General NTP Mode' }, { name: 'General Device Name', type: 'string' }]
  const settingsMeta = [
    entry('Remote Logging Port', 'string'),
    entry('Remote Logging', 'compound'),
    entry('Sidetone', 'enum'),
    entry('General', 'compound', { compound: generalMembers }),
  ]
  store.dispatch(updateSettingsMetadata({ deviceId, settingsMeta }))
  store.dispatch(
    updateSettings({
      deviceId,
      settings: [
        { ...entry('Sidetone', 'enum'), value_enum: 'Low' },
        { ...entry('General', 'compound'), value_compound: [{ name: 'General Device Name', value_string: 'Atrium' }] },
      ],
    }),
  )
})

it('returns a setting with its value, its metadata and the settings shown below it', () => {
  expect(setting('Sidetone')).toMatchObject({ valueEnum: 'Low', controlType: 'DROPDOWN_W_ICONS' })
  expect(setting('Remote Logging')).toMatchObject({ value: undefined, subsettings: [{ id: 'Remote Logging Port', order: 4 }] })
  expect(setting('General')?.valueCompound.map(({ id }) => id)).toEqual(['General Device Name', 'General NTP Mode'])
  expect(selectGeneralDeviceNameSetting(state(), deviceId)?.valueString).toBe('Atrium')
  expect(setting('Equalizer')).toBeUndefined()
  expect(selectMemoizedDeviceSetting(state(), undefined, 'Sidetone')).toBeUndefined()
})

it('adds no metadata to a value that was reported without any, even if another message brings it', () => {
  store.dispatch(updateSetting({ deviceId: 'foo', setting: { name: 'Sidetone', value_enum: 'Low' } }))
  store.dispatch(updateSettingsMetadata({ deviceId: 'foo', settingsMeta: [entry('Sidetone', 'enum')] }))
  expect(selectMemoizedDeviceSetting(state(), 'foo', 'Sidetone')).toMatchObject({ valueEnum: 'Low', meta: undefined })
})

it('rebuilds only the setting that has changed', () => {
  const names = ['Sidetone', 'General', 'Remote Logging']
  const before = names.map(setting)
  const categories = selectCategorizedDeviceSettingsMetadata(state(), deviceId)
  store.dispatch(updateSetting({ deviceId, setting: { ...entry('Sidetone', 'enum'), value_enum: 'High' } }))
  const after = names.map(setting)
  expect(after.map((record, index) => record === before[index])).toEqual([false, true, true])
  expect(selectCategorizedDeviceSettingsMetadata(state(), deviceId)).toBe(categories)
})

it('rebuilds the metadata of a setting that was locked, but not that of the others', () => {
  const before = selectDeviceSettingsMetadata(state(), deviceId)
  const locked = entry('Sidetone', 'enum', { enabled: false, statuses: ['DeviceSettingsPolicy'] })
  store.dispatch(updateSetting({ deviceId, setting: { ...locked, value_enum: 'Low' } }))
  const after = selectDeviceSettingsMetadata(state(), deviceId)
  expect(after?.map((record, index) => record === before?.[index])).toEqual([true, true, false, true])
})
