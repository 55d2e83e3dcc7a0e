import { startQuorra } from '../e2e/harness'

const STREAM_PER_SECOND = 100
const SAMPLES = 25

const now = () => performance.timeOrigin + performance.now()

/** Milliseconds from a message of the device service until the page shows it, while 100 others a second stream in. */
export async function measureScreen(): Promise<{ median: number; worst: number }> {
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
    times.sort((a, b) => a - b)
    return { median: times[Math.floor(SAMPLES / 2)]!, worst: times.at(-1)! }
  } finally {
    await close()
  }
}
