import type * as Electron from 'electron'
import type { Page } from '../app'
import { chromium } from '../chromium'
import type { DevtoolsSession } from '../chromium/connection'
import { Emitter } from '../emitter'

type Permission = Parameters<NonNullable<Parameters<Electron.Session['setPermissionRequestHandler']>[0]>>[1]
type RequestDetails = Electron.PermissionRequest | Electron.MediaAccessPermissionRequest
type RequestHandler = (webContents: Page, permission: Permission, callback: (granted: boolean) => void, details: RequestDetails) => void
type CheckHandler = (
  webContents: Page | null,
  permission: string,
  requestingOrigin: string,
  details: Electron.PermissionCheckHandlerHandlerDetails,
) => boolean

// prettier-ignore
const QUESTIONS: [chromiumName: string, permission: Permission, mediaType?: 'video' | 'audio'][] = [
  ['camera',         'media', 'video'],
  ['microphone',     'media', 'audio'],
  ['geolocation',    'geolocation'],
  ['notifications',  'notifications'],
  ['clipboard-read', 'clipboard-read'],
]

/** Asks the application about all permissions before a page loads, as Chromium can't ask when the page needs one. */
export class Session extends Emitter<object> {
  #onRequest: RequestHandler | null = null
  #onCheck: CheckHandler | null = null

  setPermissionRequestHandler(handler: RequestHandler | null): void {
    this.#onRequest = handler
  }

  setPermissionCheckHandler(handler: CheckHandler | null): void {
    this.#onCheck = handler
  }

  setSpellCheckerLanguages(_languages: string[]): void {
    // Does nothing, as Chromium has no dictionaries here.
  }

  /** Clears only cookies, as the application never clears anything else. */
  async clearStorageData(_options: { storages: ['cookies'] }): Promise<void> {
    await chromium().connection.browser.send('Storage.clearCookies')
  }

  async applyTo(page: Page, requestingUrl: string, browser: DevtoolsSession): Promise<void> {
    const { protocol, origin } = new URL(requestingUrl)
    const ask = (permission: Permission, mediaType?: 'video' | 'audio'): boolean | Promise<boolean> => {
      const details = { isMainFrame: true, requestingUrl, ...(mediaType && { mediaTypes: [mediaType] }) }
      const onRequest = this.#onRequest
      if (onRequest) return new Promise((answer) => onRequest(page, permission, answer, details))
      return this.#onCheck?.(page, permission, requestingUrl, { isMainFrame: true, requestingUrl, mediaType }) ?? true
    }
    await Promise.all(
      QUESTIONS.map(async ([name, ...question]) => {
        const setting = (await ask(...question)) ? 'granted' : 'denied'
        await browser.send('Browser.setPermission', { permission: { name }, setting, origin: protocol === 'file:' ? 'file:///' : origin })
      }),
    )
  }
}

/** The session of all windows. */
export const defaultSession = new Session()

export const session = { defaultSession }
