/** 0: 12-hour texts. 1: 24-hour texts. Anything else: the bare number. */
export type LabelRenderType = number

export function hourLabel(hour: number, type: LabelRenderType): string {
  if (type === 1) return `${hour}:00`
  if (type !== 0) return String(hour)
  return `${hour % 12 || 12}:00 ${hour % 24 < 12 ? 'am' : 'pm'}`
}

/** "9:00 - 11:00 am", or "8:00 am - 1:00 pm" where the halves of the day differ. */
export function rangeLabel(lower: number, upper: number, type: LabelRenderType): string {
  const [first, last] = [hourLabel(lower, type), hourLabel(upper, type)]
  const half = / [ap]m$/
  const shared = half.exec(first)?.[0] === half.exec(last)?.[0]
  return `${shared ? first.replace(half, '') : first} - ${last}`
}
