// Actions cross between the halves as JSON. JSON drops fields that are undefined, but an operation that clears a
// field must clear it in both copies of the state. So these fields are sent as a marker.
const CLEARED = '\u0000cleared'

export function toText(value: unknown): string {
  return JSON.stringify(value, (_field, content: unknown) => (content === undefined ? CLEARED : content))
}

export function fromText(text: string): unknown {
  const value: unknown = JSON.parse(text)
  return text.includes('\\u0000cleared') ? restore(value) : value
}

function restore(value: unknown): unknown {
  if (value === CLEARED) return undefined
  if (Array.isArray(value)) return value.map(restore)
  if (typeof value !== 'object' || value === null) return value
  return Object.fromEntries(Object.entries(value).map(([field, content]) => [field, restore(content)]))
}
