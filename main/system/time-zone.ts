import { log } from '#shared/log'

const MINUTE_MS = 60_000

/** The time zone by its offset in minutes, as finding out its name would slow down the start of Quorra. */
export const timeZone = (): number => new Date().getTimezoneOffset()

/** Follows the system's time zone when that changes. Node.js keeps the old one until `TZ` is touched. */
export function followTimeZone(onChange: () => void): void {
  // A time zone that was given to Quorra at its start in `TZ` stays.
  if (process.env.TZ) return
  let known = timeZone()
  setInterval(() => {
    delete process.env.TZ
    if (timeZone() === known) return
    known = timeZone()
    log.info(`The time zone has changed. It is ${new Date()}`)
    onChange()
  }, MINUTE_MS)
}
