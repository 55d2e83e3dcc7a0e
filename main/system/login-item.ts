import { app } from 'electron'
import { isInstalled } from './identity'

const OPEN_HIDDEN = '--openAsHidden'

interface LoginItem {
  openAtLogin: boolean
  openAsHidden: boolean
}

/** Whether the user has switched the login item off in Windows itself, for example in the Task Manager. */
const isOffInWindows = (): boolean => app.getLoginItemSettings().launchItems.some(({ name, enabled }) => name === app.getName() && !enabled)

/** Has the system start the application when the user signs in, or not. */
export function setLoginItem({ openAtLogin, openAsHidden }: LoginItem): void {
  if (!isInstalled()) return
  if (process.platform === 'darwin') {
    app.setLoginItemSettings({ openAtLogin })
    return
  }
  // Leaves such an item alone, as writing it would switch it on again.
  if (openAtLogin && isOffInWindows()) return
  app.setLoginItemSettings({
    openAtLogin,
    path: app.getPath('exe'),
    args: openAsHidden ? [OPEN_HIDDEN] : [],
    enabled: openAtLogin,
    name: app.getName(),
  })
}

/** Whether Quorra was started at login, as the system and the command line tell it. */
export const loginState = () => ({
  wasOpenedAtLogin: app.getLoginItemSettings().wasOpenedAtLogin,
  openedHidden: process.platform === 'win32' && process.argv.includes(OPEN_HIDDEN),
})
