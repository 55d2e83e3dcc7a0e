import { setTimeout } from 'node:timers/promises'
import { popNotification } from '#shared/notifications/toasts'
import { mirroredPages } from '#shared/store/store'
import { handleFrom } from './handle'

const LONGEST_WAIT = 5000

/** Called once the state holds what is stored: screen, theme and language of the first page depend on it. */
export let letPagesStart = () => {}
const pagesMayStart = new Promise<void>((resolve) => (letPagesStart = resolve)).then(mirroredPages.start)

/** Gives each page the state when it starts, and from then on every action. */
export function startMirroring(): void {
  const { pages, firstState, receive } = mirroredPages
  handleFrom('storeState', async (page) => {
    await Promise.race([pagesMayStart, setTimeout(LONGEST_WAIT, undefined, { ref: false })])
    if (!pages.has(page)) {
      pages.add(page)
      const forget = () => {
        // The toast that it showed has had its time, and would be the first thing that the next page shows.
        if (pages.delete(page)) popNotification()
      }
      page.once('destroyed', forget)
      page.once('render-process-gone', forget)
    }
    return firstState(page)
  })
  handleFrom('storeAction', (page, action) => receive(action, page))
}
