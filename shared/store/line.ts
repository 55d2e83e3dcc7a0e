import type { StoreLine } from '#bridge/contract'

let storeLine: StoreLine | undefined

/** The store's line to the host; only the page has one. */
export const getStoreLine = (): StoreLine | undefined => storeLine

/** Must come before the store is loaded, which starts from the host's state. */
export function setStoreLine(value: StoreLine): void {
  storeLine = value
}
