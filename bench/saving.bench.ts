import { setTimeout as wait } from 'node:timers/promises'
import { runNpmStart } from '../e2e/npm-start'
import { type Figure, type Measure, median } from './figure'

const REPEATS = 5

/** Changes that have the page show a mark. */
const CHANGES: [what: string, file: string, change: (text: string, mark: string) => string][] = [
  ['text', 'renderer/assets/i18n/en.json', (text, mark) => text.replace('"TITLE": "Dashboard"', `"TITLE": "${mark}"`)],
  ['style', 'renderer/theme/global.css', (text, mark) => `${text}\nbody::after { content: '${mark}' }`],
  ['component', 'renderer/pages/dashboard/Dashboard.tsx', (text, mark) => `${text}\ndocument.title = '${mark}'`],
  [
    'file of the host',
    'main/index.ts',
    (text, mark) => `${text}
app.on('browser-window-created', (_event, { webContents }) =>
  webContents.on('dom-ready', () => void webContents.executeJavaScript("document.title = '${mark}'")))`,
  ],
]

/** Where the page shows a mark, once it is drawn. */
const PLACES =
  "document.querySelector('h1') && [document.title, document.body.innerText, getComputedStyle(document.body, '::after').content].join()"

/** Measures how long after a file was saved `npm start` shows the change. */
const measure: Measure = async () => {
  const quorra = await runNpmStart()
  const isShown = async (mark: string) => (await (await quorra.findPage()).evaluate<string>(PLACES)).includes(mark)
  const until = async (mark: string) => {
    while (!(await isShown(mark).catch(() => false))) await wait(10)
  }
  try {
    await until('Dashboard')
    const figures: Figure[] = []
    for (const [what, file, change] of CHANGES) {
      const times: number[] = []
      for (let round = 1; round <= REPEATS; round++) {
        const mark = `New ${what} ${round}`
        const saved = performance.now()
        await quorra.save(file, (text) => change(text, mark))
        await until(mark)
        times.push(performance.now() - saved)
      }
      figures.push({ name: `From saving to seeing a ${what}`, value: median(times), unit: 'ms', goal: 2000 })
    }
    return figures
  } finally {
    await quorra.end()
  }
}

export default measure
