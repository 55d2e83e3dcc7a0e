// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Provider } from 'react-redux'
import { beforeEach, expect, test, vi } from 'vitest'
import { popNotification, postNotificationI18n } from '#shared/notifications/toasts'
import { setAppSoftwareUpdate, setQRCodeDownloadMobileAppDontShowAgain } from '#shared/slices/appSettings'
import { type DeviceRecord, updateCallInProgress, updateDevices, updateDFUStatus } from '#shared/slices/devices'
import { store } from '#shared/store/store'
import { desktopBridge } from '../../bridge'
import { NotificationMenu } from './NotificationMenu'

const dispatch = (action: Parameters<typeof store.dispatch>[0]) => act(() => void store.dispatch(action))
const earbuds: DeviceRecord = {
  deviceId: '1',
  productName: 'Voyage',
  deviceType: 'Earbuds',
  attached: true,
  state: 'Online',
  peerDevices: { chargeCase: { tolmeSerialNumber: 'S1' } },
}
const offer = (version: string) =>
  dispatch(updateDFUStatus({ deviceId: '1', status: { version, statuses: ['AvailableFirmwareVersionHigher'] } }))
const button = (name: string) => screen.queryByRole('button', { name })

const setHasNotifications = vi.fn()
beforeEach(() => {
  store.dispatch(setQRCodeDownloadMobileAppDontShowAgain(true))
  store.dispatch(updateDevices([earbuds]))
  setHasNotifications.mockReset()
  render(
    <Provider store={store}>
      <NotificationMenu setHasNotifications={setHasNotifications} />
    </Provider>,
  )
})

test('an offered update stays until it is put off, and returns with a newer version', async () => {
  screen.getByText('No Notifications')
  expect(setHasNotifications).toHaveBeenLastCalledWith(false)
  offer('2')
  expect(setHasNotifications).toHaveBeenLastCalledWith(true)
  await userEvent.click(button("Don't Show Again")!)
  expect(screen.queryByText('Voyage Charge Case')).toBeNull()
  await userEvent.click(button('Ask Me Later')!)
  screen.getByText('No Notifications')

  offer('3')
  screen.getByText('Voyage Charge Case')
  dispatch(updateDevices([]))
  screen.getByText('No Notifications')
})

test('no update starts during a call, and the keyboard finds the reason', async () => {
  dispatch(setAppSoftwareUpdate({ component: 'app', availableVersion: '6', statuses: ['AvailableFirmwareVersionHigher'] }))
  offer('4')
  const send = vi.spyOn(desktopBridge, 'sendOCSMessage')
  const updates = () => screen.getAllByRole('button', { name: 'Update Now' })
  const areLocked = () => updates().map((update) => update.getAttribute('aria-disabled'))
  expect(areLocked()).toEqual(['false', 'false'])
  dispatch(updateCallInProgress(true))
  expect(areLocked()).toEqual(['true', 'true'])
  while (document.activeElement !== updates()[0]) await userEvent.tab()
  screen.getByRole('tooltip')
  await userEvent.keyboard('{Enter}')
  expect(send).not.toHaveBeenCalled()
  dispatch(updateCallInProgress(false))
  dispatch(setAppSoftwareUpdate(null))
})

test('the result of an update outlives its toast until it is closed', async () => {
  act(() => postNotificationI18n('DFU.UPDATE_COMPLETE', 'success', { productName: 'Voyage' }))
  act(() => popNotification())
  act(() => postNotificationI18n('DFU.UPDATE_FAILED', 'error', { productName: 'Studio' }))
  act(() => popNotification())
  const results = screen.getAllByRole('button', { name: /Close$/ })
  expect(results.map(({ textContent }) => textContent)).toEqual([expect.stringMatching('Voyage'), expect.stringMatching('Studio')])
  await userEvent.click(button('Voyage update completed. Close')!)
  expect(button('Voyage update completed. Close')).toBeNull()

  act(() => postNotificationI18n('DFU.UPDATE_COMPLETE', 'success', { productName: 'Voyage' }))
  await userEvent.click(button('Voyage update completed. Close')!)
  expect(button('Voyage update completed. Close')).toBeNull()
})
