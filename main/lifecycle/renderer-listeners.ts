import { log } from '#shared/log'
import { handle } from '../ipc/handle'

const LONGEST_WAIT = 5000

/** The page must hear the actions that load the stored state, so that start-up waits for its listeners. */
export function waitForRendererListeners(): Promise<void> {
  return new Promise((resolve) => {
    let waiting = true
    const goOn = (write: () => void) => {
      if (waiting) write()
      waiting = false
      clearTimeout(timer)
      resolve()
    }
    const timer = setTimeout(
      () => goOn(() => log.warn('Timeout waiting for renderer listeners, continuing anyway')),
      LONGEST_WAIT,
    )
    handle('rendererListenersReady', () =>
      goOn(() => log.info('Renderer listeners registered, continuing with store persistence setup')),
    )
  })
}
