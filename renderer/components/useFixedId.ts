import { useId, useLayoutEffect, useState } from 'react'

const taken = new Set<string>()

/** An element id that callers and automated checks know: the first on the page holds it, every further one takes an id
 * derived from its control's own. */
export function useFixedId(fixedId: string, controlId?: string): string {
  const generatedId = useId()
  const [held, setHeld] = useState<string>()
  useLayoutEffect(() => {
    if (taken.has(fixedId)) return
    taken.add(fixedId)
    setHeld(fixedId)
    return () => {
      taken.delete(fixedId)
      setHeld(undefined)
    }
  }, [fixedId])
  return held === fixedId ? fixedId : `${controlId ?? generatedId}-${fixedId}`
}
