const TOLERANCE_MS = 60_000

/** Whether something that has happened is still to come: the clock was ahead then, and has been put right since. */
export const wasClockAhead = (moment: number): boolean => moment > Date.now() + TOLERANCE_MS
