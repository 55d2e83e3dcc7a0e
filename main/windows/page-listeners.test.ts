import type { WebContents } from 'electron'
import { expect, test, vi } from 'vitest'
import { setLogWriter } from '#shared/log'
import { handleRendererListenersReady, waitForRendererListeners } from './page-listeners'

test('start-up doesn’t wait for a page that was faster than the host', async () => {
  const lines: unknown[] = []
  setLogWriter(({ values }) => lines.push(values[0]))
  handleRendererListenersReady({ once: vi.fn() } as unknown as WebContents)
  await waitForRendererListeners()
  expect(lines).toEqual([expect.stringContaining('Renderer listeners registered')])
})
