import type { NavigationRequest, PushChannel, Pushed } from '#bridge/contract'
import { log } from '#shared/log'
import type { BrowserWindow } from 'electron'
import { closeMainWindow, getMainWindow, hideMiniWindow, showMainWindow } from '../windows/main-window'
import { handleThemeUpdate } from '../windows/title-bar'
import { handle, handleFrom } from './handle'

const push = <C extends PushChannel>(window: BrowserWindow, channel: C, ...payload: Pushed<C>): void =>
  window.webContents.send(channel, ...payload)

function navigateTo(request: NavigationRequest): void {
  const window = showMainWindow()
  const navigate = () => push(window, 'navigation', request)
  if (window.webContents.isLoading()) window.webContents.once('did-finish-load', navigate)
  else navigate()
  hideMiniWindow()
}

export function registerWindowOperations(): void {
  handle('navigateTo', (route, params = {}) => navigateTo({ route, params }))
  handle('openMainWindow', () => {
    showMainWindow()
    hideMiniWindow()
  })
  handle('closeMainWindow', closeMainWindow)
  handle('minimizeMainWindow', () => getMainWindow()?.minimize())
  handle('maximizeMainWindow', () => {
    const window = getMainWindow()
    if (!window?.isMaximized()) window?.maximize()
  })
  handle('unmaximizeMainWindow', () => {
    const window = getMainWindow()
    if (window?.isMaximized()) window.unmaximize()
  })
  handle('closeMiniWindow', hideMiniWindow)
  handleFrom('updateTitleBar', (page, colors) => {
    const window = getMainWindow()
    if (window?.webContents === page) handleThemeUpdate(window, colors)
  })
  log.info('IPC Handlers: Main window not available to attach OS-level event listeners.')
}
