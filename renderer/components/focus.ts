import { type RefObject, useEffect } from 'react'

const isLost = () => document.activeElement === document.body

/** Where the keyboard goes on when nothing is left of what had the focus: at the beginning of the page. */
export function focusPage(): void {
  const page = document.querySelector('main')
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
