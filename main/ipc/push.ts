import type { PushChannel, Pushed } from '#bridge/contract'
import type { WebContents } from 'electron'

/** Tells a page something, unless it has gone by now. */
export function push<C extends PushChannel>(page: WebContents, channel: C, ...payload: Pushed<C>): void {
  if (!page.isDestroyed()) page.send(channel, ...payload)
}
