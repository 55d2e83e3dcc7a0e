import { useRef } from 'react'
import type { DeviceForm } from '../form/useDeviceForm'

/** What handles change of a form. A drag that is taken back leaves the form as it was; what it didn't move stays untouched. */
export function useHandles<Values extends object>({ values, change }: DeviceForm<Values>) {
  const before = useRef(values)
  const moved = useRef(new Set<keyof Values>())

  function show(next: Values) {
    for (const name of Object.keys(next) as (keyof Values)[]) if (next[name] !== before.current[name]) moved.current.add(name)
    change(Object.fromEntries([...moved.current].map((name) => [name, next[name]])) as Partial<Values>)
  }
  return {
    onStart() {
      before.current = values
      moved.current.clear()
    },
    show,
    onUndo: () => show(before.current),
  }
}
