import { readFileBase64 } from '../../files'

/** The text of a configuration file; nothing where it can't be read, is empty or isn't UTF-8. */
export async function readConfiguration(path: string): Promise<string | undefined> {
  const content = await readFileBase64(path)
  if (!content) return undefined
  const bytes = Uint8Array.from(atob(content), (character) => character.charCodeAt(0))
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes) || undefined
  } catch {
    return undefined
  }
}
