import { type ReactNode, useId } from 'react'

interface ClipProps {
  /** Of its children, only what lies inside this shape is drawn. */
  to: ReactNode
  children: ReactNode
}

/** A drawing may be on the page several times, and each needs an id of its own: a hidden one would hide the others' parts. */
export function Clip({ to, children }: ClipProps) {
  const id = useId()
  return (
    <>
      <clipPath id={id}>{to}</clipPath>
      <g clipPath={`url(#${id})`}>{children}</g>
    </>
  )
}
