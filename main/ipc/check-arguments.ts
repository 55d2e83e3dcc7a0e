import type { ArgumentKind } from '#bridge/rows'

const isKind: Record<string, (value: unknown) => boolean> = {
  text: (value) => typeof value === 'string',
  'text or bytes': (value) => typeof value === 'string' || value instanceof Uint8Array,
  number: (value) => typeof value === 'number',
  flag: (value) => typeof value === 'boolean',
  list: Array.isArray,
  record: (value) => typeof value === 'object' && value !== null && !Array.isArray(value),
}

const isAccepted = (value: unknown, kind: ArgumentKind) =>
  kind.endsWith('?') ? value === undefined || isKind[kind.slice(0, -1)]!(value) : isKind[kind]!(value)

/** Returns the arguments that the contract names, or nothing when one has the wrong type. */
export function checkArguments(values: unknown[], kinds: readonly ArgumentKind[]): unknown[] | undefined {
  const args = kinds.map((_kind, index) => values[index] ?? undefined)
  return kinds.every((kind, index) => isAccepted(args[index], kind)) ? args : undefined
}
