/** A stretch of one axis, in the units of its drawing. */
export interface Span {
  start: number
  end: number
}

export const limit = (value: number, { start, end }: Span): number => Math.min(Math.max(value, start), end)

/** Where an end of a span may go: no further than the bounds, and no nearer to `neighbour` than `distance`. */
export const reachOf = (end: keyof Span, neighbour: number, distance: number, bounds: Span): Span =>
  end === 'start' ? { start: bounds.start, end: neighbour - distance } : { start: neighbour + distance, end: bounds.end }

/** Brings the span into the bounds, and makes it at least as long as `size`. */
export function fit({ start, end }: Span, bounds: Span, size: number): Span {
  const near = limit(start, { start: bounds.start, end: bounds.end - size })
  return { start: near, end: limit(end, { start: near + size, end: bounds.end }) }
}

/** The span moved as a whole, as far as the bounds let it. */
export function shift({ start, end }: Span, by: number, bounds: Span): Span {
  const moved = limit(start + by, { start: bounds.start, end: bounds.end - (end - start) })
  return { start: moved, end: moved + end - start }
}
