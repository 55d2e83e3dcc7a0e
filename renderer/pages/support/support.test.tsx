// @vitest-environment jsdom
import { act, render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Provider } from 'react-redux'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import {
  clearSettings,
  type DeviceRecord,
  updateDevices,
  updateDfuExecutionStatus,
  updateSetting,
  updateSettingsMetadata,
} from '#shared/slices/devices'
import { setOcsRegistered } from '#shared/slices/serviceStatus'
import { store } from '#shared/store/store'
import { desktopBridge } from '../../bridge'
import { deviceLogFile } from './log-collection'
import { Support } from './Support'

const device = (deviceId: string, productName: string, more: Partial<DeviceRecord> = {}): DeviceRecord => ({
  deviceId,
  productName,
  attached: true,
  state: 'Online',
  deviceType: 'Speaker',
  removeFromPrevConnected: true,
  ...more,
})
const show = (...devices: DeviceRecord[]) => act(() => store.dispatch(updateDevices(devices)))
const describe = (deviceId: string, ...names: string[]) =>
  store.dispatch(updateSettingsMetadata({ deviceId, settingsMeta: names.map((name) => ({ name, meta: { visible: true } })) }))

const click = (name: string) => userEvent.click(screen.getByRole('button', { name }))
const list = (name: string) => within(screen.getByRole('group', { name: `Devices - ${name}` }))
const open = () =>
  render(
    <Provider store={store}>
      <MemoryRouter initialEntries={['/main/support']}>
        <Support />
      </MemoryRouter>
    </Provider>,
  )

const LOGS = 'System Log'
const CRASH_REPORTS = 'Core Dump Log'

beforeEach(() => {
  store.dispatch(setOcsRegistered(true))
  show()
  for (const id of ['one', 'two', 'three']) store.dispatch(clearSettings({ deviceId: id }))
})

test.each([
  ['C:\\Users\\a\\Downloads\\quorra-logs.zip', 'Desk Speaker 40', 0, 'C:\\Users\\a\\Downloads\\', 'desk-speaker-40-logs.gz'],
  ['/Users/a/Downloads/quorra-logs.zip', 'Desk  Speaker', 1, '/Users/a/Downloads/', 'desk-speaker-dumps.gz'],
  // Users name their devices as they like.
  ['/Users/a/quorra-logs.zip', '../Hall 1/2: "left"', 0, '/Users/a/', '..-hall-1-2-left--logs.gz'],
] as const)('beside %s the log of %s is written under a name that nothing there has', (archive, productName, type, folder, name) => {
  const file = deviceLogFile(archive, productName, type)
  expect(file).toEqual({ name, path: expect.stringMatching(/[0-9a-f-]{36}-/) })
  expect(file.path.replace(/[0-9a-f-]{36}-/, '')).toBe(folder + name)
  expect(deviceLogFile(archive, productName, type).path).not.toBe(file.path)
})

test('the archive holds what was chosen and could be had', async () => {
  const [one, two, three] = [device('one', 'Desk'), device('two', 'Desk'), device('three', 'Hall')]
  describe('one', LOGS)
  describe('two', LOGS, CRASH_REPORTS)
  describe('three', LOGS)
  show(one, two, three)
  const sent = vi.spyOn(desktopBridge, 'sendOCSMessage').mockImplementation(async (message) => {
    const { type, deviceId, name } = message as Record<string, string>
    return type === 'SetDeviceSetting' ? { type, deviceId, settingName: name, status: name !== CRASH_REPORTS } : undefined
  })
  const pack = vi.spyOn(desktopBridge.hostChannel, 'invoke').mockResolvedValue({ success: true, filePath: '/a/logs.zip' } as never)
  const save = vi.spyOn(desktopBridge, 'showSaveDialog').mockRejectedValueOnce(new Error('Cancelled'))
  open()
  await click('Download Logs')
  // The device that has crash reports comes first, and the others can't be chosen.
  expect(
    list('Save Crash Reports')
      .getAllByRole<HTMLInputElement>('checkbox')
      .map(({ disabled }) => disabled),
  ).toEqual([false, true, true])
  sent.mockClear()
  await click('Download')
  expect(sent).not.toHaveBeenCalled()

  await userEvent.click(screen.getByLabelText('Application Logs'))
  save.mockImplementation(async () => {
    show(one, two)
    return '/a/logs.zip'
  })
  await click('Download')
  await vi.waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(sent.mock.calls.map(([message]) => (message as { type: string }).type)).toEqual([
    'CloudDiagnosticStart',
    ...Array(3).fill('SetDeviceSetting'),
  ])
  expect(pack).toHaveBeenCalledExactlyOnceWith('downloadAppLogs', '/a/logs.zip', false, [
    { name: 'desk-logs.gz', path: expect.stringMatching(/^\/a\/.+-desk-logs.gz$/) },
    { name: 'desk-logs-2.gz', path: expect.stringMatching(/^\/a\/.+-desk-logs.gz$/) },
  ])
  const { notifications } = store.getState().notificationsSliceReducer
  expect(notifications.map(({ message }) => message.text)).toEqual(['Desk - Crash reports not found', 'Logs downloaded'])
})

test('nothing can be downloaded while nothing is chosen', async () => {
  describe('one', LOGS)
  show(device('one', 'Desk'))
  open()
  await click('Download Logs')
  const download = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Download' }).disabled
  await userEvent.click(screen.getByLabelText('Application Logs'))
  expect(download()).toBe(false)
  await userEvent.click(list('Save Logs').getByLabelText('Desk'))
  expect(download()).toBe(true)
})

test('a collection doesn’t wait for a device service that is gone', async () => {
  describe('one', LOGS)
  show(device('one', 'Desk'))
  vi.spyOn(desktopBridge, 'showSaveDialog').mockResolvedValue('/a/logs.zip')
  const sent = vi.spyOn(desktopBridge, 'sendOCSMessage').mockReturnValue(new Promise(() => {}))
  const pack = vi.spyOn(desktopBridge.hostChannel, 'invoke').mockResolvedValue({ success: true, filePath: '/a/logs.zip' } as never)
  open()
  await click('Download Logs')
  await click('Download')
  await vi.waitFor(() => expect(sent).toHaveBeenCalledTimes(2))
  expect(pack).not.toHaveBeenCalled()
  act(() => void store.dispatch(setOcsRegistered(false)))
  await vi.waitFor(() => expect(pack).toHaveBeenCalledWith('downloadAppLogs', '/a/logs.zip', true, []))
})

test('a dialog opened during a collection waits for its end', async () => {
  let finish = (_result: never) => {}
  vi.spyOn(desktopBridge, 'showSaveDialog').mockResolvedValue('/a/logs.zip')
  vi.spyOn(desktopBridge.hostChannel, 'invoke').mockReturnValue(new Promise((resolve) => (finish = resolve)))
  open()
  await click('Download Logs')
  await click('Download')
  await click('Cancel')
  await click('Download Logs')
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Downloading' }).disabled).toBe(true)
  await act(async () => finish({ success: false, message: 'Disk full' } as never))
  expect(screen.queryByRole('dialog')).toBeNull()
})

test.each([
  [{ 'Device Info WiFi IP Address': '10.0.0.7' }, '10.0.0.7'],
  [{ 'Device Info Main IP Address': '0.0.0.0', 'Device Info WiFi IP Address': '10.0.0.7' }, '10.0.0.7'],
  [{ 'Device Info Main IP Address': '0.0.0.0' }, '0.0.0.0'],
])('of the addresses %o the one in use is shown', (addresses, shown) => {
  show(device('one', 'Room'))
  const members = Object.entries(addresses).map(([name, value]) => ({ name, value }))
  store.dispatch(updateSetting({ deviceId: 'one', setting: { name: 'Device Info', value_compound: members } }))
  open()
  expect(screen.getByText('IP address:').nextSibling?.textContent).toBe(shown)
})

test('the page goes on with another device when its own is unplugged', () => {
  show(device('one', 'Dongle'), device('two', 'Hall'))
  open()
  screen.getByRole('heading', { name: 'Dongle Information' })
  show(device('two', 'Hall'))
  screen.getByRole('heading', { name: 'Hall Information' })
})

test('an update from a file is followed while the device restarts', () => {
  const execution = (status: string) => updateDfuExecutionStatus({ deviceId: 'one', status: { status, progress: '100' } })
  show(device('one', 'Desk'))
  open()
  const restarting = device('one', 'Desk', { attached: false, state: 'Offline' })
  act(() => void store.dispatch(execution('Executing')))
  show(restarting)
  screen.getByRole('progressbar')
  act(() => void store.dispatch(execution('Failed')))
  expect(screen.queryByRole('button', { name: 'Upload Custom Software' })).toBeNull()
})
