// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { updateDevices, updateDFUStatus, updateSetting } from '#shared/slices/devices'
import { store } from '#shared/store/store'
import { selectHasAnyDeviceWithCallInProgress, selectIsParentOfAnyDevice, selectUIControls, selectUIControlSettings } from './selectors'

const device = (deviceId: string, more = {}) => ({
  deviceId,
  productName: deviceId,
  deviceType: 'Camera',
  attached: true,
  state: 'Online',
  ...more,
})
const state = () => store.getState()
const report = (name: string, value: number) =>
  store.dispatch(updateSetting({ deviceId: 'camera', setting: { name, value, meta: { visible: true } } }))

it('lists camera controls in their own order, and returns the same lists while other settings change', () => {
  for (const name of ['Display Camera HDR', 'Zoom', 'Brightness', 'Sidetone']) report(name, 1)
  const controls = selectUIControls(state(), 'camera')
  const settings = selectUIControlSettings(state(), 'camera')
  expect(controls.map(({ name }) => name)).toEqual(['Zoom'])
  expect(settings.map(({ id }) => id)).toEqual(['Brightness', 'Display Camera HDR'])

  report('Sidetone', 2)
  expect(selectUIControls(state(), 'camera')).toBe(controls)
  expect(selectUIControlSettings(state(), 'camera')).toBe(settings)
  report('Brightness', 2)
  expect(selectUIControlSettings(state(), 'camera')[0]?.value).toBe(2)
  expect(selectUIControlSettings(state(), 'camera')[1]).toBe(settings[1])
})

it('looks for child devices and calls only among the attached devices', () => {
  const offer = { statuses: ['AvailableFirmwareVersionHigher', 'CallInProgressError'], version: '2.0' }
  store.dispatch(updateDFUStatus({ deviceId: 'headset', status: offer }))
  const answers = () => [selectIsParentOfAnyDevice(state(), 'adapter'), selectHasAnyDeviceWithCallInProgress(state())]
  store.dispatch(updateDevices([device('adapter'), device('headset', { parentId: ' adapter ' })]))
  expect(answers()).toEqual([true, true])
  store.dispatch(updateDevices([device('adapter')]))
  expect(answers()).toEqual([false, false])
})
