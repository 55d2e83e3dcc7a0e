// @vitest-environment jsdom
import { act, render } from '@testing-library/react'
import { Provider } from 'react-redux'
import { expect, test, vi } from 'vitest'
import { updateSoftwareUpdateExecutionStatus } from '#shared/slices/devices'
import { store } from '#shared/store/store'
import { ClientUpdateModal } from './ClientUpdateModal'

test('waits for an update to begin, and closes when nobody knows of it any more', () => {
  const report = (status?: string) => act(() => void store.dispatch(updateSoftwareUpdateExecutionStatus({ status })))
  const close = vi.fn()
  render(
    <Provider store={store}>
      <ClientUpdateModal open onClose={close} />
    </Provider>,
  )
  report('Pending')
  report('Downloading')
  expect(close).not.toHaveBeenCalled()
  report()
  expect(close).toHaveBeenCalledOnce()
})
