import type { KeyboardEvent } from 'react'

/** The key handler of an element that acts as a button: the given keys run the action instead of their own. */
export function keyWrapOnClickSimple<Element>(
  action: ((event: KeyboardEvent<Element>) => void) | undefined,
  keys: readonly string[] = ['Enter', ' '],
) {
  return (event: KeyboardEvent<Element>) => {
    if (!action || !keys.includes(event.key)) return
    event.preventDefault()
    action(event)
  }
}
