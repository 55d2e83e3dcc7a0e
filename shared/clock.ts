const TOLERANCE_MS = 60_000

/** Whether a past moment lies in the future, because the clock was ahead then and has been corrected since. */
export const wasClockAhead = (moment: number): boolean => moment > Date.now() + TOLERANCE_MS
