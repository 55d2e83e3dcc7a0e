import type { BrowserWindow } from 'electron'
import { isPageUrl } from '../ipc/page'

/** The window shows our page and nothing else, and the page may use the camera and nothing else. */
export function guardPage({ webContents }: BrowserWindow): void {
  webContents.on('will-navigate', (event) => {
    if (!isPageUrl(event.url)) event.preventDefault()
  })
  webContents.setWindowOpenHandler(() => ({ action: 'deny' }))
  webContents.session.setPermissionRequestHandler((_asking, permission, answer, details) => {
    const onlyVideo = 'mediaTypes' in details && details.mediaTypes?.join() === 'video'
    answer(permission === 'media' && onlyVideo && isPageUrl(details.requestingUrl))
  })
  webContents.session.setPermissionCheckHandler(
    (asking, permission, _origin, details) =>
      permission === 'media' && details.mediaType === 'video' && asking !== null && isPageUrl(asking.getURL()),
  )
}
