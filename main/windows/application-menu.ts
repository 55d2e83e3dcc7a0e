import type { MenuItemConstructorOptions } from 'electron'
import { app, Menu } from 'electron'

/** The menu that Electron would bring along, though unseen, has keys that reload or close the page. */
export function setupApplicationMenu(): void {
  const view: MenuItemConstructorOptions[] = [{ role: 'resetZoom' }, { role: 'zoomIn' }, { role: 'zoomOut' }]
  if (!app.isPackaged) view.push({ role: 'toggleDevTools' })
  // On macOS the keys to copy and paste work through the menu alone.
  const ofSystem: MenuItemConstructorOptions[] = process.platform === 'darwin' ? [{ role: 'appMenu' }, { role: 'editMenu' }] : []
  Menu.setApplicationMenu(Menu.buildFromTemplate([...ofSystem, { role: 'viewMenu', submenu: view }]))
}
