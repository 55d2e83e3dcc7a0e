// Runs the measurements in bench/*.bench.ts: all, or those whose names are given.
import { readdirSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { hasStandin, LINUX_ONLY } from './electron.mjs'
import { fail, prepare } from './prepare.mjs'

if (!hasStandin) fail(LINUX_ONLY)
await prepare({ withStandin: true, withDisplay: false })
const { buildWhatChanged } = await import('./build.mjs')
await buildWhatChanged()
const { runnerImport } = await import('vite')

const folder = resolve(import.meta.dirname, '..', 'bench')
const chosen = process.argv.slice(2)
const files = readdirSync(folder).filter(
  (name) => name.endsWith('.bench.ts') && (chosen.length === 0 || chosen.some((part) => name.includes(part))),
)

const round = (value) => (value < 100 ? value.toFixed(1) : Math.round(value).toLocaleString('en'))

function print({ name, value, unit, floor, goal }) {
  const parts = [name.padEnd(40), `${round(value)} ${unit}`.padStart(14)]
  if (floor) parts.push(`  floor ${round(floor)}, ratio ${(value / floor).toFixed(2)}`)
  if (goal) parts.push(`  goal ${goal}${(floor ? value / floor : value) <= goal ? '' : ': missed'}`)
  console.log(parts.join(''))
}

for (const file of files) {
  const { module } = await runnerImport(join(folder, file), { configFile: false, logLevel: 'error' })
  for (const figure of await module.default()) print(figure)
}
process.exit(0)
