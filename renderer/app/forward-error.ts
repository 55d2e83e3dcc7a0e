import { desktopBridge } from '../bridge'

/** Hands an error of the page to the host's log. Never throws: it runs where nobody is left to catch. */
export function forwardErrorToMain(title: string, error: unknown): void {
  try {
    const stack = error instanceof Error ? error.stack : undefined
    desktopBridge.hostChannel.send('rendererError', { title, message: String(error), stack })
  } catch (failure) {
    console.error('Failed forwarding renderer error to main:', failure)
  }
}
