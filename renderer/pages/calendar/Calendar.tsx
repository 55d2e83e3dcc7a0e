import { type KeyboardEvent, useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { sanitizeLanguage } from '#shared/i18n/languages'
import { addDays, createDay, isSameDay } from '#shared/meetings/days'
import { classes } from '../../components/classes'
import { formatWeekdayMonthDay } from '../../i18n/dates'
import { useNow } from '../../now'
import styles from './Calendar.module.css'

const firstOfMonth = (date: Date) => new Date(date.getFullYear(), date.getMonth(), 1)
const lastOfMonth = (date: Date) => new Date(date.getFullYear(), date.getMonth() + 1, 0)

/** All weeks of the date's month. Compares days, not times: where summer time begins at midnight, that day has no 0:00. */
export function weeksAround(date: Date): Date[][] {
  const first = firstOfMonth(date)
  const last = createDay(lastOfMonth(date))
  const weeks: Date[][] = []
  for (let sunday = addDays(first, -first.getDay()); createDay(sunday) <= last; sunday = addDays(sunday, 7)) {
    weeks.push([0, 1, 2, 3, 4, 5, 6].map((weekday) => addDays(sunday, weekday)))
  }
  return weeks
}

const KEYS: Record<string, (date: Date) => Date> = {
  ArrowLeft: (date) => addDays(date, -1),
  ArrowRight: (date) => addDays(date, 1),
  ArrowUp: (date) => addDays(date, -7),
  ArrowDown: (date) => addDays(date, 7),
  Home: firstOfMonth,
  End: lastOfMonth,
}

interface CalendarProps {
  date: Date
  setDate: (date: Date) => void
}

/** Shows a month, in which the user chooses a day. */
export function Calendar({ date, setDate }: CalendarProps) {
  const { i18n } = useTranslation()
  const chosen = useRef<HTMLButtonElement>(null)
  const hasChosen = useRef(false)
  const now = new Date(useNow())
  const day = createDay(date)
  useEffect(() => {
    if (hasChosen.current) chosen.current?.focus()
  }, [day])

  const choose = (next: Date) => {
    hasChosen.current = true
    setDate(next)
  }
  const onKeyDown = (event: KeyboardEvent) => {
    const move = KEYS[event.key]
    if (!move) return
    event.preventDefault()
    choose(move(date))
  }
  const weeks = weeksAround(date)
  const say = (cell: Date, fields: Intl.DateTimeFormatOptions) => cell.toLocaleDateString(sanitizeLanguage(i18n.language), fields)

  return (
    <div className={styles.calendar}>
      <h2>{formatWeekdayMonthDay(date, i18n.language)}</h2>
      <table onKeyDown={onKeyDown}>
        <thead>
          <tr>
            {weeks[0]!.map((cell) => (
              <th key={cell.getDay()} scope="col" aria-label={say(cell, { weekday: 'long' })}>
                {say(cell, { weekday: 'narrow' })}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {weeks.map((week) => (
            <tr key={createDay(week[0]!)}>
              {week.map((cell) => {
                const isChosen = isSameDay(cell, date)
                return (
                  <td key={cell.getDay()}>
                    <button
                      type="button"
                      ref={isChosen ? chosen : undefined}
                      className={classes(styles.day, cell.getMonth() === date.getMonth() && styles.ofMonth)}
                      tabIndex={isChosen ? 0 : -1}
                      aria-label={say(cell, { weekday: 'long', month: 'long', day: 'numeric' })}
                      aria-pressed={isChosen}
                      aria-current={isSameDay(cell, now) ? 'date' : undefined}
                      onClick={() => choose(cell)}
                    >
                      {cell.getDate()}
                    </button>
                  </td>
                )
              })}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  )
}
