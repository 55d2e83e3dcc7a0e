// Meetings are kept by local calendar day.

const UPCOMING_MEETINGS_WINDOW_DAYS = 7

/** The date's local calendar day as YYYY-MM-DD. */
export function createDay(date: Date): string {
  const twoDigits = (value: number) => String(value).padStart(2, '0')
  const day = `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
  if (!/^\d{4}-\d\d-\d\d$/.test(day)) throw new Error('Invalid day format generated from Date object.')
  return day
}

/** Local midnight of the day. */
export const dayToDate = (day: string): Date => new Date(`${day}T00:00:00`)

/** The same time of day, some calendar days later or, with a negative number, earlier. */
export function addDays(date: Date, days: number): Date {
  const result = new Date(date)
  result.setDate(result.getDate() + days)
  return result
}

export const isSameDay = (a: Date, b: Date): boolean => a.toDateString() === b.toDateString()

/** The days on which upcoming meetings are looked for. */
export const upcomingDays = (now: Date): string[] =>
  Array.from({ length: UPCOMING_MEETINGS_WINDOW_DAYS }, (_, days) => createDay(addDays(now, days)))
