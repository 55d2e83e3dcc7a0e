import type { WebContents } from 'electron'
import type { PushChannel, Pushed } from '#bridge/contract'

/** Tells a page something, unless it has gone by now. */
export function push<C extends PushChannel>(page: WebContents, channel: C, ...payload: Pushed<C>): void {
  if (!page.isDestroyed()) page.send(channel, ...payload)
}
