import { setTimeout } from 'node:timers/promises'
import type { WebContents } from 'electron'
import { log } from '#shared/log'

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

/** Listened for from the start: the page may be faster than the host's services. */
const firstSignal = new Promise<boolean>((resolve) => waiting.add(() => resolve(true)))

/** The window is shown once its page has something to show, and whatever else can wait starts after that. */
export async function waitForRendererListeners(): Promise<void> {
  if (await Promise.race([firstSignal, setTimeout(LONGEST_WAIT, false, { ref: false })])) {
    log.info('Renderer listeners registered, continuing')
  } else {
    log.warn('Timeout waiting for renderer listeners, continuing anyway')
  }
}
