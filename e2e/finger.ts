import type { Locator } from 'playwright-core'

interface Way {
  x: number
  y: number
}

/**
 * Swipes over an element, from its middle or another point of it, with touch events that Chromium makes itself. The finger stays
 * down until `hold` has ended.
 */
export async function swipe(on: Locator, by: Way, from?: Way, hold?: () => Promise<unknown>): Promise<void> {
  const page = on.page()
  const devtools = await page.context().newCDPSession(page)
  const { x, y, width, height } = (await on.boundingBox())!
  const start = { x: x + (from?.x ?? width / 2), y: y + (from?.y ?? height / 2) }
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Way[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', [start])
  for (const part of [0.3, 0.6, 1]) await touch('touchMove', [{ x: start.x + by.x * part, y: start.y + by.y * part }])
  await hold?.()
  await touch('touchEnd', [])
  await devtools.detach()
}
