import { join } from 'node:path'
import { app } from '../app'
import type { Chromium } from './process'
import { startChromium } from './process'

let running: Chromium | undefined

/** The one browser of this process. */
export function chromium(): Chromium {
  if (!running) {
    const started = startChromium(join(app.getPath('sessionData'), 'Chromium'), app.commandLine)
    started.process.once('error', (error) => end(error.message))
    started.process.once('exit', (code) => end([...started.lastWords, `Chromium ended with code ${code}`].join('\n')))
    started.connection.browser.send('Target.setDiscoverTargets', { discover: true }).catch(() => {})
    running = started
  }
  return running
}

let closing = false

function end(reason: string): void {
  if (closing) return
  console.error(reason)
  process.exit(1)
}

/** Gives the browser the time to write what its pages stored. */
export async function closeChromium(): Promise<void> {
  if (!running || closing) return
  closing = true
  const ended = new Promise((resolve) => running?.process.once('exit', resolve))
  const patience = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
  // One whose page has crashed may never answer.
  await Promise.race([running.connection.browser.send('Browser.close').catch(() => {}), ended, patience(10_000)])
  await Promise.race([ended, patience(3000)])
}
