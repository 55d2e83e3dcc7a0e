// Takes a picture of a page with simulated devices, as a user who is past the licence and the sign-in sees it.
import { resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { runnerImport } from 'vite'
import { buildWhatChanged } from './build.mjs'
import { hasStandin, LINUX_ONLY } from './electron.mjs'
import { fail } from './prepare.mjs'

const USAGE = `node scripts/screenshot.mjs [options] FILE.png
  --route /main/devices        page to show; the dashboard without it
  --theme dark                 light or dark
  --size 1000x675              size of the page
  --devices headset,camera     members of the cast in simulator/cast; everyone without it
  --set Language=de            an application setting; may be given several times
  --click Settings             what to click first, by its name; may be given several times
  --run "SCRIPT"               runs in the page before the picture, and prints its result
  --first-day                  start with the licence agreement`

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    route: { type: 'string' },
    theme: { type: 'string', default: 'light' },
    size: { type: 'string', default: '1000x675' },
    devices: { type: 'string' },
    set: { type: 'string', multiple: true, default: [] },
    click: { type: 'string', multiple: true },
    run: { type: 'string' },
    'first-day': { type: 'boolean', default: false },
    help: { type: 'boolean' },
  },
})
if (!hasStandin) fail(LINUX_ONLY)
const [file] = positionals
if (!file || values.help) {
  console.error(USAGE)
  process.exit(1)
}

const valueOf = (text) => {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
const chosen = Object.fromEntries(values.set.map((pair) => [pair.split('=')[0], valueOf(pair.slice(pair.indexOf('=') + 1))]))
const [width, height] = values.size.split('x').map(Number)

await buildWhatChanged()
const { module } = await runnerImport(resolve(import.meta.dirname, '..', 'e2e', 'screenshot.ts'), { configFile: false, logLevel: 'error' })
await module.takeScreenshot({
  file,
  width,
  height,
  route: values.route,
  click: values.click,
  script: values.run,
  devices: values.devices?.split(','),
  settings: values['first-day'] ? null : { FollowSystemTheme: false, DarkMode: values.theme === 'dark', ...chosen },
})
console.log(file)
process.exit(0)
