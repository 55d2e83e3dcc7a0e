import type { DesktopBridge } from '#bridge/contract'

let bridge: DesktopBridge | undefined

/** The page's way to the host, for shared code that runs in the page. */
export function getDesktopBridge(): DesktopBridge {
  if (!bridge) throw new Error('The desktop bridge is only there in the page')
  return bridge
}

export function setDesktopBridge(value: DesktopBridge): void {
  bridge = value
}
