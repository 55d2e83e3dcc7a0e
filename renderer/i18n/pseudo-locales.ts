// Two languages for testing, made from English: one marks where a text starts and ends, one masks its words. They reveal
// texts that are cut off or missing from the catalogue.

const PLACEHOLDERS_AND_TAGS = /(\{\{[^{}]*\}\}|<\/?[^<>\s]+>)/
const WORD_CHARACTERS = /\w/g

const mark = (text: string): string => text && `‡ ${text}tðk ‡`

/** One "¤" for each letter, then whatever else the piece holds. */
const maskPiece = (piece: string): string => '¤'.repeat(piece.match(WORD_CHARACTERS)?.length ?? 0) + piece.replace(WORD_CHARACTERS, '')

const mask = (text: string): string =>
  text
    .split(PLACEHOLDERS_AND_TAGS)
    .map((part, index) => (index % 2 ? part : part.replace(/\S+/g, maskPiece)))
    .join('')

export const PSEUDO_LOCALES: Readonly<Record<string, (text: string) => string>> = {
  'mock-klingon': mark,
  'mock-blargon7': mask,
}

/** The text as the catalogue of a test language would hold it; the text itself in any other language. */
export const applyMockTransform = (text: string, code: string): string => PSEUDO_LOCALES[code]?.(text) ?? text
