import { mirroredPages } from '#shared/store/store'
import { handleFrom } from './handle'

/** Gives each page the state when it starts, and from then on every action. */
export function startMirroring(): void {
  const { pages, firstState, receive } = mirroredPages
  handleFrom('storeState', (page) => {
    if (!pages.has(page)) {
      pages.add(page)
      page.once('destroyed', () => pages.delete(page))
    }
    return firstState()
  })
  handleFrom('storeAction', (page, action) => receive(action, page))
}
