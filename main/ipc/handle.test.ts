import { beforeEach, expect, test, vi } from 'vitest'
import type { Channel } from '#bridge/contract'
import { setLogWriter } from '#shared/log'
import { handle } from './handle'
import { PAGE_URL } from './page'

type Listener = (event: object, ...args: unknown[]) => unknown

const { listeners, ourWindow } = vi.hoisted(() => ({ listeners: new Map<string, Listener>(), ourWindow: {} }))

vi.mock('electron', () => ({
  app: { getAppPath: () => '/quorra' },
  ipcMain: {
    on: (channel: string, listener: Listener) => listeners.set(channel, listener),
    handle: (channel: string, listener: Listener) => listeners.set(channel, listener),
  },
  BrowserWindow: { fromWebContents: (sender: unknown) => (sender === ourWindow ? {} : null) },
}))

const pageUrl = `${PAGE_URL}#/main/dashboard`
const ourPage = { sender: ourWindow, senderFrame: { parent: null, url: pageUrl } }
const ask = (channel: Channel, event: object, ...args: unknown[]) => listeners.get(channel)!(event, ...args)

beforeEach(() => setLogWriter(() => {}))

test.each([
  ['a page from elsewhere', { ...ourPage, senderFrame: { parent: null, url: 'https://example.com/index.html' } }],
  ['another file beside our page', { ...ourPage, senderFrame: { parent: null, url: `${PAGE_URL}.html` } }],
  ['a frame inside our page', { ...ourPage, senderFrame: { parent: {}, url: pageUrl } }],
  ['a frame that is gone', { ...ourPage, senderFrame: null }],
  ['our page outside our windows', { ...ourPage, sender: {} }],
])('a call from %s is refused', async (_who, event) => {
  const [login, writeFile] = [vi.fn(), vi.fn(() => true)]
  handle('login', login)
  handle('writeFile', writeFile)
  await ask('login', event)
  await expect(ask('writeFile', event, '/tmp/file', 'text')).rejects.toThrow('Refused')
  expect(login).not.toHaveBeenCalled()
  expect(writeFile).not.toHaveBeenCalled()
})

test('a call with a missing argument, or one of the wrong type, is refused', async () => {
  const writeFile = vi.fn(() => true)
  handle('writeFile', writeFile)
  await expect(ask('writeFile', ourPage, '/tmp/file')).rejects.toThrow('Refused')
  await expect(ask('writeFile', ourPage, ['/tmp/file'], 'text')).rejects.toThrow('Refused')
  await ask('writeFile', ourPage, '/tmp/file', 'text')
  await ask('writeFile', ourPage, '/tmp/file', new Uint8Array(3))
  expect(writeFile).toHaveBeenCalledTimes(2)
})

test('a missing optional argument reaches the handler as undefined', async () => {
  const send = vi.fn(() => undefined)
  handle('sendOcsMessage', send)
  await ask('sendOcsMessage', ourPage, '{}', null, 'device')
  expect(send).toHaveBeenCalledWith('{}', undefined, 'device', undefined, undefined)
})

test('a page that is blocked until it has an answer gets one even when its call is refused', async () => {
  const event = { ...ourPage, sender: {}, returnValue: undefined }
  handle('storeState', () => 'the state')
  await ask('storeState', event)
  expect(event.returnValue).toBe('')
  await ask('storeState', Object.assign(event, ourPage))
  expect(event.returnValue).toBe('the state')
})
