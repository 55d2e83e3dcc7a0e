import { useState } from 'react'

/** Whether something is asked of the user that makes sense only for now. When it no longer does, it is closed for good:
 * the question about a device that was pulled out doesn't come back with the device. */
export function useQuestion(makesSense: boolean) {
  const [isOpen, setOpen] = useState(false)
  if (isOpen && !makesSense) setOpen(false)
  return [isOpen && makesSense, setOpen] as const
}
