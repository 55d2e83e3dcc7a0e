import type { KeyObject } from 'node:crypto'
import { INCOMING_TYPES, type IncomingMessage, incomingMessage } from '#shared/ocs/messages'
import { decryptMessage } from './envelope'

// What the service sends may hold credentials, so that no error here carries any of the text it is about.

export function parseJson(text: string, label: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    throw new Error(`Error parsing JSON in ${label}: ${text.length} characters`)
  }
}

/** The text of a message that arrived in an encrypted envelope. */
export const openFrame = (frame: string, privateKey: KeyObject | undefined): string =>
  decryptMessage(parseJson(frame, 'handleRawMessage (encrypted)'), privateKey)

/** The one place where an incoming message is decoded and checked: what it returns has the shape of its type. */
export function decodeMessage(text: string): IncomingMessage {
  const json = parseJson(text, 'handleRawMessage')
  const { data, error } = incomingMessage.safeParse(json)
  if (data) return data

  const type = (json as { type?: unknown } | null)?.type
  if (!INCOMING_TYPES.some((known) => known === type)) throw new Error(`Received unknown message type: ${String(type)}`)
  const reasons = error.issues.map(({ path, message }) => `${path.join('.')}: ${message}`)
  throw new Error(`Dropped a message of type ${String(type)}, ${text.length} characters, as it doesn't fit: ${reasons[0]}`)
}
