import { expect, test } from 'vitest'
import { updateDevices, updateDFUStatus } from '#shared/slices/devices'
import { store } from '#shared/store/store'
import { switchUpdateTestMode } from './update-test-mode'

test('the test mode offers an update to devices whose firmware status is known, and restores the true offers when it ends', () => {
  const device = (deviceId: string) => ({ deviceId, productName: deviceId, attached: true, state: 'Online', deviceType: 'Headset' })
  store.dispatch(updateDevices([device('one'), device('two')]))
  store.dispatch(updateDFUStatus({ deviceId: 'one', status: { version: '2.1.001162', statuses: ['AvailableFirmwareVersionEqual'] } }))
  const offers = () => store.getState().devicesReducer.deviceDFUStatuses
  const before = offers()

  switchUpdateTestMode(true)
  expect(offers()).toEqual({ one: { version: '3.1.1162', statuses: ['AvailableFirmwareVersionHigher'] } })
  switchUpdateTestMode(false)
  expect(offers()).toEqual(before)
})
