/** One line that `npm run bench` prints. */
export interface Figure {
  name: string
  value: number
  unit: string
  /** The lowest value possible, measured in the same run. */
  floor?: number
  /** The highest value that is good enough. With a floor, how many times the floor that is. */
  goal?: number
}

/** What each `*.bench.ts` exports as its default. */
export type Measure = () => Promise<Figure[]>

export const median = (values: number[]): number => [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)]!
