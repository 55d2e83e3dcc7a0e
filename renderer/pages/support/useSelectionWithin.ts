import { useEffect, useRef } from 'react'

/** Text marked inside the element stays marked until the mouse is pressed elsewhere. */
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
