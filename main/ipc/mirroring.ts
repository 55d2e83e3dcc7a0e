import { mirroredPages } from '#shared/store/store'
import { handleFrom } from './handle'

/** Gives each page the state when it starts, and from then on every action. */
export function startMirroring(): void {
  const { pages, firstState, receive } = mirroredPages
  handleFrom('storeState', (page) => {
    if (!pages.has(page)) {
      pages.add(page)
      const forget = () => pages.delete(page)
      page.once('destroyed', forget)
      page.once('render-process-gone', forget)
    }
    return firstState()
  })
  handleFrom('storeAction', (page, action) => receive(action, page))
}
