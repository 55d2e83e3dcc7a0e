// What `require('electron')` answers in the host. Everything here keeps to Electron's own declarations.
import type * as Electron from 'electron'
import { Emitter } from './emitter'

export { app } from './app'
export { desktop } from './desktop/desktop'
export { dialog } from './desktop/dialog'
export { Menu, MenuItem } from './desktop/menu'
export { Notification } from './desktop/notification'
export { Tray } from './desktop/tray'
export { nativeImage } from './system/native-image'
export { nativeTheme } from './system/native-theme'
export { net } from './system/net'
export { safeStorage } from './system/safe-storage'
export { shell } from './system/shell'
export { BrowserWindow } from './windows/browser-window'
export type { IpcMainEvent, IpcMainInvokeEvent } from './windows/ipc-main'
export { ipcMain } from './windows/ipc-main'
export { session } from './windows/session'
export { WebContents, WebContents as webContents } from './windows/web-contents'
export type { MenuItemConstructorOptions } from 'electron'

export const crashReporter = {
  start(_options: Electron.CrashReporterStartOptions): void {
    // Chromium keeps no dumps here.
  },
} satisfies Partial<Electron.CrashReporter>

type PowerEvents = { [name in 'suspend' | 'resume' | 'shutdown' | 'lock-screen' | 'unlock-screen']: [] }

/** Servers don't sleep: only a test emits these events. */
export const powerMonitor = new Emitter<PowerEvents>()
