// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { pushToPage } from '#bridge/double'
import { desktopBridge } from './bridge'

const request = { route: '/main/dashboard', params: {} }

test('a listener hears the host until it is removed', () => {
  const { hostChannel } = desktopBridge
  const [stays, leaves, once] = [vi.fn(), vi.fn(), vi.fn()]
  hostChannel.on('navigation', stays).on('navigation', leaves).once('navigation', once)

  pushToPage('navigation', request)
  hostChannel.removeListener('navigation', leaves)
  pushToPage('navigation', request)
  hostChannel.removeAllListeners('navigation')
  pushToPage('navigation', request)

  expect(stays.mock.calls).toEqual([
    [{}, request],
    [{}, request],
  ])
  expect(leaves).toHaveBeenCalledTimes(1)
  expect(once).toHaveBeenCalledTimes(1)
})
