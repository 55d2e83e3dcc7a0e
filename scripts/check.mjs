// Everything that needs no window: types of each half, lint and walls, unit tests.
import { spawn } from 'node:child_process'
import { readdirSync } from 'node:fs'
import { join, resolve } from 'node:path'

const root = resolve(import.meta.dirname, '..')
const bin = (name) => join(root, 'node_modules', '.bin', name)

const run = (title, command, args) =>
  new Promise((done) => {
    const child = spawn(command, args, { cwd: root, shell: process.platform === 'win32' })
    let output = ''
    child.stdout.on('data', (text) => (output += text))
    child.stderr.on('data', (text) => (output += text))
    child.on('close', (code) => {
      console.log(code === 0 ? `${title}: fine` : `${title}: failed\n${output}`)
      done({ ok: code === 0, output })
    })
  })

const configs = readdirSync(join(root, 'config')).filter((name) => name.startsWith('tsconfig.'))
const checks = await Promise.all([
  ...configs.map((name) => run(`Types (${name.split('.')[1]})`, bin('tsc'), ['-p', join('config', name)])),
  run('Types (stand-in for Electron)', process.execPath, [join('scripts', 'check-standin.mjs')]),
  run('Lint and walls', bin('eslint'), ['.', '--cache', '--cache-location', '.cache/eslint']),
])
const tests = await run('Unit tests', bin('vitest'), ['run', '--project', 'unit'])
if (tests.ok) console.log(tests.output.trimEnd().split('\n').slice(-6).join('\n'))
process.exit(checks.every((check) => check.ok) && tests.ok ? 0 : 1)
