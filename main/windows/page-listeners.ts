import { log } from '#shared/log'
import type { WebContents } from 'electron'

const LONGEST_WAIT = 5000

const listening = new WeakSet<WebContents>()
const waiting = new Set<() => void>()

/** The page says so each time it starts, a moment after it has loaded. */
export function handleRendererListenersReady(page: WebContents): void {
  listening.add(page)
  page.once('did-navigate', () => listening.delete(page))
  for (const goOn of waiting) goOn()
  waiting.clear()
}

export function whenPageListens(page: WebContents, goOn: () => void): void {
  if (listening.has(page)) goOn()
  else waiting.add(goOn)
}

/** The page must hear the actions that load the stored state, so that start-up waits for its listeners. */
export function waitForRendererListeners(): Promise<void> {
  return new Promise((resolve) => {
    const goOn = () => {
      log.info('Renderer listeners registered, continuing with store persistence setup')
      clearTimeout(timer)
      resolve()
    }
    const timer = setTimeout(() => {
      log.warn('Timeout waiting for renderer listeners, continuing anyway')
      waiting.delete(goOn)
      resolve()
    }, LONGEST_WAIT)
    waiting.add(goOn)
  })
}
