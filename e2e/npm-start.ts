import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { cp, readFile, symlink, writeFile } from 'node:fs/promises'
import { join, relative, resolve } from 'node:path'
import { type Browser, chromium, type Page } from 'playwright-core'
import { installQuorra } from './folders'
import { ENGLISH } from './harness'

const root = resolve(import.meta.dirname, '..')

/** Runs `npm start` on a copy of the sources, which tests and measurements may change. */
export async function runNpmStart() {
  const installed = await installQuorra()
  const sources = join(installed.folder, 'sources')
  await cp(root, sources, { recursive: true, filter: (path) => !/^(node_modules|dist|\.git|\.cache)$/.test(relative(root, path)) })
  await symlink(join(root, 'node_modules'), join(sources, 'node_modules'))
  // Names no packages, so that none are installed here.
  await writeFile(join(sources, 'package-lock.json'), '{ "packages": {} }')
  const started = spawn(process.execPath, ['scripts/start.mjs', '--remote-debugging-port=0'], {
    cwd: sources,
    env: { ...process.env, ...installed.env, ...ENGLISH, DISPLAY: '', WAYLAND_DISPLAY: '' },
  })
  const ended = once(started, 'exit')
  let terminal = ''
  for (const output of [started.stdout, started.stderr]) output.on('data', (text) => (terminal += text))
  let browser: Browser | undefined

  return {
    /** What the terminal shows. */
    terminal: () => terminal,

    /** Finds the page of the host that runs now. Each start of the host starts a Chromium too, which prints its address. */
    async findPage(): Promise<Page> {
      const address = terminal.match(/ws:\S+/g)?.at(-1)
      if (!browser?.isConnected()) browser = await chromium.connectOverCDP(address!)
      return browser
        .contexts()[0]!
        .pages()
        .find((page) => page.url().startsWith('file:'))!
    },

    /** Saves a file as it is in the project, with a change. */
    async save(file: string, change: (text: string) => string): Promise<void> {
      await writeFile(join(sources, file), change(await readFile(join(root, file), 'utf8')))
    },

    async end(): Promise<void> {
      started.kill('SIGINT')
      await ended
      await installed.remove()
    },
  }
}
