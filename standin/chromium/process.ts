import type { ChildProcess } from 'node:child_process'
import { spawn } from 'node:child_process'
import { existsSync, lstatSync, mkdirSync, readlinkSync, rmSync } from 'node:fs'
import { hostname } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import type { Readable, Writable } from 'node:stream'
import { Connection } from './connection'

const hasDisplay = () => Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)

// prettier-ignore
const SWITCHES = [
  '--remote-debugging-pipe',
  '--no-startup-window', '--keep-alive-for-test', '--no-first-run', '--no-default-browser-check',
  '--disable-background-networking', '--disable-component-update', '--disable-sync', '--disable-default-apps',
  '--disable-extensions', '--disable-quic', '--disable-breakpad', '--disable-infobars',
  '--disable-crash-reporter',
  '--password-store=basic',
  // The page is a file with module scripts, which Electron allows.
  '--allow-file-access-from-files',
  '--autoplay-policy=no-user-gesture-required',
]

/** Pages that a browser loads for its own toolbar would double the time to the first window. */
const UNUSED_FEATURES = [
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup', 'PreloadTopChromeWebUI', 'WebUIReloadButton'],
  ...['SpareRendererForSitePerProcess', 'Translate', 'OptimizationHints', 'MediaRouter'],
]

/** A lock that a killed browser left behind, or one on a machine that is gone, would refuse every later start. */
function removeStaleLock(profile: string): void {
  const lock = join(profile, 'SingletonLock')
  if (!lstatSync(lock, { throwIfNoEntry: false })) return
  const [, host, pid] = /^(.*)-(\d+)$/.exec(readlinkSync(lock)) ?? []
  if (host !== hostname() || !existsSync(`/proc/${pid}`)) rmSync(lock, { force: true })
}

export interface Chromium {
  process: ChildProcess
  connection: Connection
}

/** The browser ends by itself when the pipe to this process breaks, however this process ends. */
export function startChromium(profile: string, switches: string[]): Chromium {
  mkdirSync(profile, { recursive: true })
  removeStaleLock(profile)
  const args = [...SWITCHES, `--disable-features=${UNUSED_FEATURES.join()}`, `--disk-cache-dir=${join(profile, 'Cache')}`, ...switches, `--user-data-dir=${profile}`]
  if (process.getuid?.() === 0) args.push('--no-sandbox')
  if (!hasDisplay()) args.push('--headless=new', '--screen-info={1920x1080}', '--use-fake-ui-for-media-stream')
  const child = spawn(process.env.CHROMIUM ?? 'chromium', args, { stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'] })
  // Of all that Chromium tells about the machine, only its address is of use: whoever asked for a port reads it.
  createInterface({ input: child.stderr! }).on('line', (line) => {
    if (line.startsWith('DevTools listening on') || process.env.STANDIN_VERBOSE) console.error(line)
  })
  return { process: child, connection: new Connection(child.stdio[4] as Readable, child.stdio[3] as Writable) }
}
