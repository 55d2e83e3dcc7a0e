import { expect, test } from 'vitest'
import { updateAcknowledgedUpdate, updateDevices, updateDFUStatus, updateSetting } from '../slices/devices'
import { store } from '../store/store'
import { isUpdateAvailable, selectIsUpdateOffered } from './offers'

test.each([
  [true, ['AvailableFirmwareVersionHigher']],
  [false, ['AvailableFirmwareVersionHigher', 'AvailableFirmwareVersionEqual']],
  [false, ['AvailableFirmwareVersionLower']],
  [true, ['AvailableFirmwareVersionLower', 'LocalProductCatalogSource']],
  [false, undefined],
])('an update is available: %s, with the statuses %j', (offered, statuses) => expect(isUpdateAvailable(statuses)).toBe(offered))

test('an update is offered while its device is attached, unless the user has postponed it or the cloud manages the dock', () => {
  const isOffered = () => selectIsUpdateOffered(store.getState(), 'dock')
  const attach = (attached: boolean) =>
    store.dispatch(updateDevices([{ deviceId: 'dock', productName: 'Dock', deviceType: 'Dock', attached, state: 'Online' }]))
  attach(true)
  store.dispatch(updateDFUStatus({ deviceId: 'dock', status: { statuses: ['AvailableFirmwareVersionHigher'], version: '2.0' } }))
  expect(isOffered()).toBe(true)
  attach(false)
  expect(isOffered()).toBe(false)
  attach(true)
  store.dispatch(updateAcknowledgedUpdate({ component: 'dock', version: '2.0' }))
  expect(isOffered()).toBe(false)
  store.dispatch(updateAcknowledgedUpdate({ component: 'dock' }))
  store.dispatch(updateSetting({ deviceId: 'dock', setting: { name: 'Manager', value_enum: 'Cloud' } }))
  expect(isOffered()).toBe(false)
})
