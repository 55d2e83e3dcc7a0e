// Turns messages between page and host into text and back. Dates, maps and the like stay what they are, as in Electron.
interface Marked {
  $: string
  v?: unknown
}

const VIEWS = { Uint8Array, Int8Array, Uint8ClampedArray, Uint16Array, Int16Array, Uint32Array, Int32Array, Float32Array, Float64Array }
type ViewName = keyof typeof VIEWS

interface WithBase64 {
  toBase64(): string
}

const toBase64 = (bytes: Uint8Array): string =>
  typeof Buffer === 'undefined'
    ? (bytes as unknown as WithBase64).toBase64()
    : Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength).toString('base64')

const fromBase64 = (text: string): ArrayBuffer => Uint8Array.from(atob(text), (char) => char.charCodeAt(0)).buffer

const mapValues = (record: object, change: (value: unknown) => unknown) =>
  Object.fromEntries(Object.entries(record).map(([key, value]) => [key, change(value)]))

function mark(value: unknown): unknown {
  if (value === undefined) return { $: 'undefined' }
  if (value === null || typeof value === 'string' || typeof value === 'boolean') return value
  if (typeof value === 'number') return Number.isFinite(value) ? value : { $: 'number', v: String(value) }
  if (typeof value === 'bigint') return { $: 'bigint', v: String(value) }
  if (typeof value !== 'object') throw new Error('An object could not be cloned.')
  if (Array.isArray(value)) return value.map(mark)
  if (value instanceof Date) return { $: 'Date', v: value.getTime() }
  if (value instanceof Map) return { $: 'Map', v: mark([...value]) }
  if (value instanceof Set) return { $: 'Set', v: mark([...value]) }
  if (value instanceof Error) return { $: 'Error', v: [value.name, value.message, value.stack] }
  if (value instanceof ArrayBuffer) return { $: 'ArrayBuffer', v: toBase64(new Uint8Array(value)) }
  if (ArrayBuffer.isView(value)) {
    const name = value.constructor.name in VIEWS ? value.constructor.name : 'Uint8Array'
    return { $: name, v: toBase64(new Uint8Array(value.buffer, value.byteOffset, value.byteLength)) }
  }
  const record = mapValues(value, mark)
  return '$' in value ? { $: 'record', v: record } : record
}

function unmark(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(unmark)
  if (!('$' in value)) return mapValues(value, unmark)
  const { $: kind, v } = value as Marked
  switch (kind) {
    case 'undefined':
      return undefined
    case 'number':
      return Number(v)
    case 'bigint':
      return BigInt(v as string)
    case 'Date':
      return new Date(v as number)
    case 'Map':
      return new Map(unmark(v) as [unknown, unknown][])
    case 'Set':
      return new Set(unmark(v) as unknown[])
    case 'Error': {
      const [name, message, stack] = v as [string, string, string]
      return Object.assign(new Error(message), { name, stack })
    }
    case 'ArrayBuffer':
      return fromBase64(v as string)
    case 'record':
      return mapValues(v as object, unmark)
    default:
      return new VIEWS[kind as ViewName](fromBase64(v as string))
  }
}

export const pack = (value: unknown): string => JSON.stringify(mark(value))
export const unpack = (text: string): unknown => unmark(JSON.parse(text))
