import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join, resolve } from 'node:path'

const root = resolve(import.meta.dirname, '..')

/** Asking the package itself would start a download. */
function hasBinary() {
  const folder = join(root, 'node_modules', 'electron')
  const pathFile = join(folder, 'path.txt')
  return existsSync(pathFile) && existsSync(join(folder, 'dist', readFileSync(pathFile, 'utf8')))
}

/** Windows and macOS run Electron, whose package fetches its program when first asked. */
export const usesStandin = () => process.platform === 'linux' && !hasBinary()

export const hasDisplay = () => Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)

/** The first that is there. Without a display the one that can only do without starts in half the time. */
const names = () => [
  ...(hasDisplay() ? [] : ['chromium-headless-shell']),
  'chromium',
  'chromium-browser',
  'google-chrome-stable',
  'google-chrome',
]

export function findChromium() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const candidates = [process.env.CHROMIUM ?? [], names().flatMap((name) => folders.map((folder) => join(folder, name)))].flat()
  return candidates.find((path) => existsSync(path))
}

/** Has Electron's package start the stand-in where there is no program of its own. */
export function chooseElectron() {
  if (!usesStandin()) return
  process.env.ELECTRON_OVERRIDE_DIST_PATH ??= join(root, 'dist', 'standin')
  process.env.CHROMIUM ??= findChromium()
}
