// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Provider } from 'react-redux'
import { expect, test, vi } from 'vitest'
import { updateDevices, updateSetting } from '#shared/slices/devices'
import { store } from '#shared/store/store'
import { take } from '../../../simulator/settings/library'
import { toRecord } from '../../../simulator/settings/setting'
import { desktopBridge } from '../../bridge'
import { translateBaseSetting } from '../../device-settings/model'
import { WifiConnectModal } from './WifiConnectModal'

const deviceId = 'bar'

/** Has the device report whether it is in the network "Rooms". */
function reportStatus(state: 'connecting' | 'connected') {
  const members = { 'WiFi Connect Status': state, 'WiFi Status Connection Info SSID': 'Rooms' }
  const value_compound = Object.entries(members).map(([name, value]) => ({ name, value }))
  act(() => void store.dispatch(updateSetting({ deviceId, setting: { name: 'WiFi Status', value_compound } })))
}

function reportNetwork(ssid: string, encryptionType: string) {
  const value_struct_array = [{ ssid, encryptionType, signalStrength: 64 }]
  store.dispatch(updateSetting({ deviceId, setting: { name: 'WiFi Available SSID Info', value_struct_array } }))
}

function show(preselectedSsid?: string) {
  const setting = translateBaseSetting(toRecord(take(['WiFi'])[0]!))
  render(
    <Provider store={store}>
      <WifiConnectModal id="x" deviceId={deviceId} setting={setting} preselectedSsid={preselectedSsid} onClose={() => {}} />
    </Provider>,
  )
}

test('the error is gone once the device has joined the network after all', async () => {
  const device = { deviceId, productName: 'Bar', deviceType: 'Camera', attached: true, state: 'Online', removeFromPrevConnected: false }
  store.dispatch(updateDevices([device]))
  reportStatus('connecting')
  vi.spyOn(desktopBridge, 'sendOCSMessage').mockResolvedValue({ type: 'DeviceSettingUpdated', deviceId, status: false, errorDesc: 'Busy' })
  show('Rooms')
  await userEvent.type(screen.getByLabelText('Password'), 'open sesame{Enter}')
  await screen.findByText(/^Network could not be joined/)
  reportStatus('connected')
  expect(screen.queryByText(/^Network could not be joined/)).toBeNull()
})

test('a password that is typed right after a network was chosen goes into the field for passwords', async () => {
  reportNetwork('Guests', 'WPA2-PSK')
  show()
  await userEvent.click(screen.getByRole('combobox', { name: 'Network Name' }))
  await userEvent.click(screen.getByRole('option', { name: 'Guests' }))
  await userEvent.keyboard('open sesame')
  expect(screen.getByLabelText('Password')).toHaveProperty('value', 'open sesame')
})

test('a second Enter after the choice of an open network opens the list again, and does not join the network yet', async () => {
  reportNetwork('Guests', '[ESS]')
  show()
  screen.getByRole('combobox', { name: 'Network Name' }).focus()
  await userEvent.keyboard('{Enter}{Enter}{Enter}')
  expect(screen.queryByRole('option', { name: 'Guests' })).not.toBeNull()
})

test('the dialog for a chosen network opens on the password, also if the network has user accounts', () => {
  reportNetwork('Staff', 'WPA2-EAP')
  show('Staff')
  expect(document.activeElement).toBe(screen.getByLabelText('Password'))
})
