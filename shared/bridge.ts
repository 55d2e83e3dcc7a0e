import type { DesktopBridge, StoreLine } from '#bridge/contract'

let bridge: DesktopBridge | undefined
let storeLine: StoreLine | undefined

/** The page's way to the host, for shared code that runs in the page. */
export function getDesktopBridge(): DesktopBridge {
  if (!bridge) throw new Error('The desktop bridge is only there in the page')
  return bridge
}

export function setDesktopBridge(value: DesktopBridge): void {
  bridge = value
}

/** The store's line to the host; only the page has one. */
export const getStoreLine = (): StoreLine | undefined => storeLine

/** Must come before the store is loaded, which starts from the host's state. */
export function setStoreLine(value: StoreLine): void {
  storeLine = value
}
