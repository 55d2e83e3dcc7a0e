import type { FocusEvent } from 'react'

/**
 * Whether the user has gone elsewhere on the page. Someone who looks something up in another window comes back to the
 * field, and so does whoever types while the page is hidden for a moment, as it is while the device service is away.
 */
export const hasLeft = (group: HTMLElement | null, { target, relatedTarget }: FocusEvent): boolean =>
  !group?.contains(relatedTarget) && target !== document.activeElement && !target.closest('[hidden]')
