import { useLayoutEffect, useState } from 'react'

let isOpening = false

/** False for the first moment. Dialogs that open in the same update would make each other inert, so each opens in an update
 * of its own. */
export function useOneAfterAnother(): boolean {
  const [isOpen, setIsOpen] = useState(false)
  useLayoutEffect(() => {
    if (isOpening) {
      const timer = setTimeout(() => setIsOpen(true))
      return () => clearTimeout(timer)
    }
    isOpening = true
    queueMicrotask(() => (isOpening = false))
    setIsOpen(true)
  }, [])
  return isOpen
}
