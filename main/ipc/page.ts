import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { app } from 'electron'

const built = join(app.getAppPath(), 'dist')

export const PAGE_FILE = join(built, 'renderer', 'main_window', 'index.html')
export const BRIDGE_SCRIPT = join(built, 'main', 'bridge.cjs')
export const FIRST_ROUTE = '/main/dashboard'

const pageUrl = pathToFileURL(PAGE_FILE).href

/** Whether an address is our page's, whatever its route. */
export const isPageUrl = (url: string): boolean => url.split(/[?#]/, 1)[0] === pageUrl
