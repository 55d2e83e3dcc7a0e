import { log } from '#shared/log'

const MINUTE_MS = 60_000

/** In minutes. The zone's name would take the start of Quorra a while to find out. */
export const timeZone = (): number => new Date().getTimezoneOffset()

/** The page follows a computer that travels. Node.js keeps to the zone of its start until the variable changes. */
export function followTimeZone(onChange: () => void): void {
  // Whoever chose the zone of this start chose it for the page too.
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
