// Types of each half, format, imports, lint and walls, and the tests: those that need no window, or with `--journeys` all of them.
import { spawn } from 'node:child_process'
import { mkdirSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { join, resolve } from 'node:path'

const root = resolve(import.meta.dirname, '..')
const bin = (name) => join(root, 'node_modules', '.bin', name)

const run = (title, command, args, isTalkative = false) =>
  new Promise((done) => {
    const child = spawn(command, args, { cwd: root, shell: process.platform === 'win32' })
    let output = ''
    child.stdout.on('data', (text) => (output += text))
    child.stderr.on('data', (text) => (output += text))
    child.on('close', (code) => {
      console.log(code === 0 ? `${title}: ${isTalkative || !output.trim() ? 'fine' : output.trim()}` : `${title}: failed\n${output}`)
      done(code === 0)
    })
  })

/** A file that can't even be loaded counts as one failed test. */
function count({ testResults }) {
  const states = testResults.flatMap(({ status, assertionResults }) =>
    assertionResults.length > 0 ? assertionResults.map((test) => test.status) : status === 'failed' ? [status] : [],
  )
  const of = (state) => states.filter((one) => one === state).length
  const skipped = states.length - of('passed') - of('failed')
  return `${of('passed')} passed, ${of('failed')} failed${skipped ? `, ${skipped} skipped` : ''}`
}

async function runTests(title, choice) {
  const report = join(root, '.cache', 'tests.json')
  mkdirSync(join(root, '.cache'), { recursive: true })
  rmSync(report, { force: true })
  const ok = await run(title, bin('vitest'), ['run', ...choice, '--reporter=default', '--reporter=json', `--outputFile=${report}`], true)
  try {
    return { ok, closing: count(JSON.parse(readFileSync(report, 'utf8'))) }
  } catch {
    return { ok: false, closing: 'The tests did not run to their end.' }
  }
}

const configs = readdirSync(join(root, 'config')).filter((name) => name.startsWith('tsconfig.'))
const checks = await Promise.all([
  ...configs.map((name) => run(`Types (${name.split('.')[1]})`, bin('tsc'), ['-p', join('config', name)])),
  run('Types (stand-in for Electron)', process.execPath, [join('scripts', 'check-standin.mjs')]),
  run('Texts', process.execPath, [join('scripts', 'check-texts.mjs')]),
  run('Imports and style classes', process.execPath, [join('scripts', 'check-imports.mjs')]),
  run('Format', bin('prettier'), ['--check', '.', '--cache', '--cache-location', '.cache/prettier', '--log-level', 'warn']),
  run('Lint and walls', bin('eslint'), ['.', '--cache', '--cache-location', '.cache/eslint']),
])
const tests = process.argv.includes('--journeys') ? await runTests('Tests', []) : await runTests('Unit tests', ['--project', 'unit'])
console.log(tests.closing)
process.exitCode = checks.every(Boolean) && tests.ok ? 0 : 1
