import { useEffect, useRef } from 'react'

/** Clears the text selection when the mouse is pressed outside the element. */
export function useSelectionWithin() {
  const element = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const clear = ({ target }: MouseEvent) => {
      if (!element.current?.contains(target as Node)) getSelection()?.removeAllRanges()
    }
    document.addEventListener('mousedown', clear, true)
    return () => document.removeEventListener('mousedown', clear, true)
  }, [])
  return element
}
