import { EventEmitter } from 'node:events'
import { app, BrowserWindow, nativeTheme } from 'electron'
import { expect, test, vi } from 'vitest'
import { setLogWriter } from '#shared/log'
import { getMainWindow, initializeWindowManager } from './main-window'
import { ThemeManager } from './theme-manager'

vi.mock('electron', () => ({
  app: Object.assign(new EventEmitter(), { getAppPath: () => '/quorra' }),
  nativeTheme: new EventEmitter(),
  session: { defaultSession: { setSpellCheckerLanguages() {} } },
  BrowserWindow: class extends EventEmitter {
    webContents = Object.assign(new EventEmitter(), { reload: vi.fn() })
    #isDestroyed = false
    isDestroyed = () => this.#isDestroyed
    isMinimized = () => false
    setMinimumSize() {}
    loadURL = async () => {}
    focus() {}
    show() {
      if (this.#isDestroyed) throw new TypeError('Object has been destroyed')
      this.emit('show')
    }
    close() {
      this.#isDestroyed = true
      this.emit('closed')
    }
  },
}))
vi.mock('./application-menu', () => ({ setupApplicationMenu() {} }))
vi.mock('./guard-page', () => ({ guardPage() {} }))
vi.mock('./title-bar', () => ({ backgroundColor() {}, titleBarOverlay() {}, followSystemTheme() {}, requestTitleBarColors() {} }))
setLogWriter(() => {})

const ready = (window: BrowserWindow) => void window.emit('ready-to-show')
const loaded = (window: BrowserWindow) => void window.webContents.emit('did-finish-load')
const wait = () => void vi.runAllTimers()
const close = (window: BrowserWindow) => window.close()

test.each<[string, boolean, ((window: BrowserWindow) => void)[], number]>([
  ['once, when it is ready before its page has loaded', true, [ready, loaded, wait], 1],
  ['once, when it is ready long after its page has loaded', true, [loaded, wait, ready], 1],
  ['even if it never says that it is ready', true, [loaded, wait], 1],
  ['never if it is closed before', true, [loaded, close, wait], 0],
  ['never by itself after a start into the tray', false, [loaded, ready, wait], 0],
])('a new window is shown %s', (_when, show, steps, times) => {
  vi.useFakeTimers()
  const shown = vi.spyOn(BrowserWindow.prototype, 'show')
  initializeWindowManager(show)
  const window = getMainWindow()!
  for (const step of steps) step(window)
  expect(shown).toHaveBeenCalledTimes(times)
  window.close()
  vi.useRealTimers()
})

test('on macOS a click in the dock opens the window', async () => {
  vi.spyOn(process, 'platform', 'get').mockReturnValue('darwin')
  const { setupDock } = await import('./tray')
  setupDock()
  expect(getMainWindow()).toBeUndefined()
  app.emit('activate')
  expect(getMainWindow()).toBeDefined()
  getMainWindow()?.close()
})

test('the page is loaded again when high contrast is switched on, but not when the system gets dark', () => {
  vi.useFakeTimers()
  Object.assign(nativeTheme, { shouldUseDarkColors: false, inForcedColorsMode: false })
  ThemeManager.initialize()
  initializeWindowManager()
  const reloadsAfter = (change: object) => {
    nativeTheme.emit('updated', Object.assign(nativeTheme, change))
    vi.runAllTimers()
    return vi.mocked(getMainWindow()!.webContents.reload).mock.calls.length
  }
  expect([reloadsAfter({ shouldUseDarkColors: true }), reloadsAfter({ inForcedColorsMode: true })]).toEqual([0, 1])
  vi.useRealTimers()
})
