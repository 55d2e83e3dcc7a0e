import { spawn } from 'node:child_process'
import { EventEmitter } from 'node:events'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { setLogWriter } from '#shared/log'
import { startDisplayManager } from './display-manager'

const program = join('programs', 'OrvelDisplayManager', 'OrvelDisplayManager.exe')
vi.mock('electron', () => ({ app: { getPath: () => join('programs', 'Quorra.exe') } }))
vi.mock('node:fs', () => ({ existsSync: (path: string) => path === program }))
vi.mock('node:child_process', () => ({ spawn: vi.fn(() => new EventEmitter()) }))

test('a display manager that was installed beside Quorra is started', () => {
  setLogWriter(() => {})
  startDisplayManager()
  expect(spawn).toHaveBeenCalledWith(program, [], expect.anything())
})
