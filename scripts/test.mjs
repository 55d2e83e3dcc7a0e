// Runs every check: types, lint, unit tests, and the journeys through the whole application.
import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { hasStandin } from './electron.mjs'
import { prepare } from './prepare.mjs'

// Journeys on the stand-in never use the display.
await prepare({ withStandin: hasStandin, withDisplay: false })
const { status } = spawnSync(process.execPath, [join(import.meta.dirname, 'check.mjs'), '--journeys'], { stdio: 'inherit' })
process.exit(status ?? 1)
