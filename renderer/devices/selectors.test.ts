// @vitest-environment jsdom
import { expect, it, vi } from 'vitest'
import { updateDevices, updateDFUStatus, updateSetting, upsertDeviceImageUrls } from '#shared/slices/devices'
import { store } from '#shared/store/store'
import { desktopBridge } from '../bridge'
import { getPlaceholderImage } from './placeholder-image'
import {
  selectDeviceImageSrc,
  selectHasAnyDeviceWithCallInProgress,
  selectIsParentOfAnyDevice,
  selectUIControls,
  selectUIControlSettings,
} from './selectors'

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

it('lists camera controls in their own order and keeps the lists while other settings change', () => {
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

it('reads local pictures once and stands in for missing ones', () => {
  const readDeviceImage = vi.fn((path: string) => ({ 'C:/pictures/left.png': 'AAAA', '/Users/ada/right.png': 'BBBB' })[path])
  desktopBridge.readDeviceImage = readDeviceImage
  const earbuds = { left: 'media:///C:/pictures/left.png', right: 'media:///Users/ada/right.png', pair: 'https://pictures.test/pair.png' }
  store.dispatch(upsertDeviceImageUrls({ earbuds, dock: 'https://pictures.test/no-device-image.png', speaker: 'media:///gone.png' }))

  const sources = selectDeviceImageSrc(state(), 'earbuds')
  expect(sources).toEqual({ left: 'data:image/png;base64,AAAA', right: 'data:image/png;base64,BBBB', pair: earbuds.pair })
  expect(selectDeviceImageSrc(state(), 'dock')).toBe(getPlaceholderImage(false))
  expect(selectDeviceImageSrc(state(), 'speaker')).toBe(getPlaceholderImage(false))
  expect(selectDeviceImageSrc(state(), 'unknown')).toBe(getPlaceholderImage(false))

  report('Sidetone', 3)
  expect(selectDeviceImageSrc(state(), 'earbuds')).toBe(sources)
  expect(readDeviceImage).toHaveBeenCalledTimes(3)
})

it('looks only at attached devices for children and calls', () => {
  const offer = { statuses: ['AvailableFirmwareVersionHigher', 'CallInProgressError'], version: '2.0' }
  store.dispatch(updateDFUStatus({ deviceId: 'headset', status: offer }))
  const answers = () => [selectIsParentOfAnyDevice(state(), 'adapter'), selectHasAnyDeviceWithCallInProgress(state())]
  store.dispatch(updateDevices([device('adapter'), device('headset', { parentId: ' adapter ' })]))
  expect(answers()).toEqual([true, true])
  store.dispatch(updateDevices([device('adapter')]))
  expect(answers()).toEqual([false, false])
})
