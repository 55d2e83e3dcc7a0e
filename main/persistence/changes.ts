import { dequal } from 'dequal/lite'

type Values = Record<string, unknown>
const isRecord = (value: unknown): value is Values => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Adds to the stored value what has changed between `began` and `now`. Needed when the file couldn't be read at the start. */
export function withChanges<Value>(stored: Value, began: Value, now: Value): Value
export function withChanges(stored: unknown, began: unknown, now: unknown): unknown {
  if (dequal(now, began)) return stored
  if (!isRecord(stored) || !isRecord(began) || !isRecord(now)) return now
  const names = Object.keys({ ...stored, ...now })
  return Object.fromEntries(names.map((name) => [name, withChanges(stored[name], began[name], now[name])]))
}
