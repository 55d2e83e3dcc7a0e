import type { ElectronApplication, Page } from 'playwright-core'
import type { QuorraOptions } from './harness'
import { startQuorra } from './harness'

export interface ScreenshotOptions extends QuorraOptions {
  file: string
  /** A page of the application, such as /main/devices. */
  route?: string
  width?: number
  height?: number
  /** Clicked one after the other before the picture is taken: names of buttons, links, tabs, ... */
  click?: string[]
  /** Runs in the page before the picture is taken. */
  script?: string
}

const resize = (host: ElectronApplication, width: number, height: number) =>
  host.evaluate(({ BrowserWindow }, [w, h]) => BrowserWindow.getAllWindows()[0]!.setContentSize(w, h), [width, height] as const)

/** Nothing has changed on the page for a while: devices have arrived and pictures are loaded. */
const settle = (page: Page) =>
  page.evaluate(async () => {
    await document.fonts.ready
    await new Promise<void>((resolve) => {
      let timer = setTimeout(resolve, 1500)
      const observer = new MutationObserver(() => {
        clearTimeout(timer)
        timer = setTimeout(resolve, 500)
      })
      observer.observe(document, { subtree: true, childList: true, attributes: true, characterData: true })
      // Some pages never rest.
      setTimeout(resolve, 8000)
    })
  })

export async function takeScreenshot(options: ScreenshotOptions): Promise<void> {
  const { file, route, width = 1000, height = 675, click = [], script, ...quorraOptions } = options
  const { page, host, close } = await startQuorra(quorraOptions)
  try {
    page.on('pageerror', (error) => console.error(`Error in the page: ${error.stack}`))
    await resize(host, width, height)
    await settle(page)
    if (route) {
      await page.evaluate((to) => (location.hash = to), route)
      await settle(page)
    }
    for (const name of click) {
      await page.locator(`:is(button, a, [role], input, select, label):visible`).and(page.getByText(name).or(page.getByLabel(name))).first().click()
      await settle(page)
    }
    if (script) {
      console.log(await page.evaluate(script))
      await settle(page)
    }
    await page.screenshot({ path: file })
  } finally {
    await close()
  }
}
