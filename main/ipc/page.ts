import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { app } from 'electron'

const built = join(app.getAppPath(), 'dist')

export const BRIDGE_SCRIPT = join(built, 'main', 'bridge.cjs')
export const FIRST_ROUTE = '/main/dashboard'

/** The page's address, written as Chromium reports it: the letter of a Windows drive is a capital. */
export const PAGE_URL = pathToFileURL(join(built, 'renderer', 'main_window', 'index.html')).href.replace(
  /^(file:\/\/\/)([a-z]:)/,
  (_start, scheme: string, drive: string) => scheme + drive.toUpperCase(),
)

/** Whether an address is our page's, whatever its route. */
export const isPageUrl = (url: string): boolean => url.split(/[?#]/, 1)[0] === PAGE_URL
