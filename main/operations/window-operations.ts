import { handle, handleFrom } from '../ipc/handle'
import { closeMainWindow, getMainWindow, hideMiniWindow, showMainWindow } from '../windows/main-window'
import { navigateTo } from '../windows/navigation'
import { handleRendererListenersReady } from '../windows/page-listeners'
import { handleThemeUpdate } from '../windows/title-bar'

export function registerWindowOperations(): void {
  handle('navigateTo', navigateTo)
  handleFrom('rendererListenersReady', handleRendererListenersReady)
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
}
