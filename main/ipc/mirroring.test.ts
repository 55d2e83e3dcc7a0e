import { EventEmitter } from 'node:events'
import { expect, test, vi } from 'vitest'
import { setSetting } from '#shared/slices/appSettings'
import { store } from '#shared/store/store'
import { letPagesStart, startMirroring } from './mirroring'

const answers = vi.hoisted(() => new Map<string, (page: object) => Promise<string>>())
vi.mock('./handle', () => ({ handleFrom: answers.set.bind(answers) }))

test('a page begins with the stored settings, and gets every change until it is closed', async () => {
  const change = (value: string) => store.dispatch(setSetting({ settingName: 'LogLevel', value }))
  const page = Object.assign(new EventEmitter(), { send: vi.fn() })
  startMirroring()
  const state = answers.get('storeState')!(page)
  change('stored')
  letPagesStart()
  expect(await state).toContain('stored')

  change('while it is open')
  page.emit('destroyed')
  change('after that')
  expect(page.send.mock.calls).toEqual([['storeAction', expect.stringContaining('while it is open')]])
})
