import { nativeTheme } from '../system/native-theme'
import { notifications, notificationTexts } from './notification'
import { trays } from './tray'

/**
 * Lets tests see and do what a user does outside the application's windows, for instance
 * `application.evaluate(({ desktop }) => desktop.clickTrayEntry('Open'))`. Electron has no such member. Other things can
 * be done with Electron's own: `powerMonitor.emit('suspend')`, `nativeTheme.themeSource = 'dark'`, or a replacement for
 * `dialog.showOpenDialog`.
 */
export const desktop = {
  trays,
  notifications,
  notificationTexts,
  /** The addresses that the application has asked the system to open. */
  openedAddresses: [] as string[],

  trayEntries: (): string[] =>
    [...desktop.trays].flatMap((tray) => tray.menu?.items ?? []).flatMap(({ type, label }) => (type === 'separator' ? [] : label)),

  clickTrayEntry(label: string): void {
    const entry = [...desktop.trays].flatMap((tray) => tray.menu?.items ?? []).find((item) => item.label === label)
    if (!entry) throw new Error(`The tray has no entry "${label}", but ${desktop.trayEntries().join(', ') || 'none'}`)
    entry.click()
  },

  clickTray(): void {
    for (const tray of desktop.trays) tray.emit('click')
  },

  clickNotification(title: string): void {
    const shown = [...desktop.notifications].find((notification) => notification.title === title)
    if (!shown) throw new Error(`No notification "${title}" is shown`)
    shown.emit('click')
    shown.close()
  },

  switchHighContrast: (on: boolean): void => nativeTheme.switchHighContrast(on),
}
