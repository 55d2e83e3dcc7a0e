import { type FocusEvent as ReactFocusEvent, type RefObject, useEffect, useRef } from 'react'

const isLost = () => document.activeElement === document.body

/** Where the keyboard goes on when nothing is left of what had the focus: at the beginning of the page. */
export function focusPage(): void {
  // While the device service is away, the page that is kept for later stands before the one that says so.
  const page = [...document.querySelectorAll('main')].find((main) => !main.closest('[hidden]'))
  if (!page || !isLost()) return
  page.tabIndex = -1
  page.focus()
}

/** Takes the focus when that within goes away with what had it. The element needs a tab index. */
export function useFocusWithin(container: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const element = container.current!
    let focused: Node | undefined
    const remember = ({ target }: FocusEvent) => void (focused = target as Node)
    const forget = ({ relatedTarget }: FocusEvent) => relatedTarget && (focused = undefined)
    const observer = new MutationObserver(() => {
      if (focused && !focused.isConnected && isLost()) element.focus()
    })
    element.addEventListener('focusin', remember)
    element.addEventListener('focusout', forget)
    observer.observe(element, { childList: true, subtree: true })
    return () => {
      element.removeEventListener('focusin', remember)
      element.removeEventListener('focusout', forget)
      observer.disconnect()
    }
  }, [container])
}

/** Gives the focus to the control that opened something, when what was open has taken the focus with it. */
export function useFocusAfter(isOpen: boolean, opener: RefObject<HTMLElement | null>) {
  const wasOpen = useRef(false)
  useEffect(() => {
    const hasClosed = wasOpen.current && !isOpen
    wasOpen.current = isOpen
    if (!hasClosed) return
    const frame = requestAnimationFrame(() => {
      if (isLost()) opener.current?.focus()
    })
    return () => cancelAnimationFrame(frame)
  }, [isOpen, opener])
}

/**
 * Whether the user has gone elsewhere on the page. Someone who looks something up in another window comes back to the
 * field, and so does whoever types while the page is hidden for a moment, as it is while the device service is away.
 */
export const hasLeft = (group: HTMLElement | null, { target, relatedTarget }: ReactFocusEvent): boolean =>
  !group?.contains(relatedTarget) && target !== document.activeElement && !target.closest('[hidden]')
