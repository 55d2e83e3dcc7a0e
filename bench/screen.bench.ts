import { startQuorra } from '../e2e/harness'
import type { Measure } from './figure'
import { median } from './figure'

const STREAM_PER_SECOND = 100
const SAMPLES = 25

const now = () => performance.timeOrigin + performance.now()

/** Milliseconds from a message of the device service until the page shows it, while 100 others a second stream in. */
const measure: Measure = async () => {
  const { page, service, close } = await startQuorra({ devices: ['headset', 'camera'] })
  try {
    const dialog = page.getByTestId('replug-device-modal')
    await page.getByRole('heading', { name: 'Dashboard' }).waitFor()
    await service.journal.next('GetDeviceSettings')
    service.stream(STREAM_PER_SECOND)
    const times: number[] = []
    for (let sample = 0; sample <= SAMPLES; sample++) {
      const shown = page.evaluate(
        () =>
          new Promise<number>((resolve) => {
            const observer = new MutationObserver(() => {
              if (!document.querySelector('[data-testid="replug-device-modal"]')) return
              observer.disconnect()
              // The next frame is the first that can show it.
              requestAnimationFrame(() => resolve(performance.timeOrigin + performance.now()))
            })
            observer.observe(document.body, { subtree: true, childList: true })
          }),
      )
      await page.waitForTimeout(100)
      const sent = now()
      service.send({ type: 'ReplugDevice', deviceId: 'headset' })
      // The first one also loads the dialog.
      if (sample > 0) times.push((await shown) - sent)
      await dialog.getByRole('button').last().click()
      await dialog.waitFor({ state: 'detached' })
    }
    return [
      { name: 'Message until it is on the screen', value: median(times), unit: 'ms' },
      { name: 'The same, the slowest of them', value: Math.max(...times), unit: 'ms' },
    ]
  } finally {
    await close()
  }
}

export default measure
