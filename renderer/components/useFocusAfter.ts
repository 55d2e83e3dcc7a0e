import { type RefObject, useEffect, useRef } from 'react'

/** Gives the focus to the control that opened something, when what was open has taken the focus with it. */
export function useFocusAfter(isOpen: boolean, opener: RefObject<HTMLElement | null>) {
  const wasOpen = useRef(false)
  useEffect(() => {
    const hasClosed = wasOpen.current && !isOpen
    wasOpen.current = isOpen
    if (!hasClosed) return
    const frame = requestAnimationFrame(() => {
      if (document.activeElement === document.body) opener.current?.focus()
    })
    return () => cancelAnimationFrame(frame)
  }, [isOpen, opener])
}
