import type { RouteParams } from '#bridge/contract'
import { push } from '../ipc/push'
import { hideMiniWindow, showMainWindow } from './main-window'
import { whenPageListens } from './page-listeners'

/** Shows a page of the main window, which is opened first if need be. */
export function navigateTo(route: string, params: RouteParams = {}): void {
  const { webContents } = showMainWindow()
  whenPageListens(webContents, () => push(webContents, 'navigation', { route, params }))
  hideMiniWindow()
}
