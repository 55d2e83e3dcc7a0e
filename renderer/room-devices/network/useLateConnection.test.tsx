// @vitest-environment jsdom
import { renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { Provider } from 'react-redux'
import { expect, test, vi } from 'vitest'
import { store } from '#shared/store/store'
import { useLateConnection } from './useLateConnection'

test('a late connection is reported only if the device was seen without one before', () => {
  const onConnected = vi.fn()
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>
  const { rerender } = renderHook(
    (isConnected) => useLateConnection('bar', { statusName: 'LAN Status', isAwaited: true, isConnected, success: 'JOINED', onConnected }),
    { wrapper, initialProps: true },
  )
  rerender(true)
  expect(onConnected).not.toHaveBeenCalled()
  rerender(false)
  rerender(true)
  expect(onConnected).toHaveBeenCalledOnce()
})
