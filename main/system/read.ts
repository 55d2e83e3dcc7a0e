import { readFileSync } from 'node:fs'

/** Reads a text without the byte order mark that editors on Windows put before it. JSON doesn't allow that. */
export const readTextFile = (path: string): string => readFileSync(path, 'utf8').replace(/^\uFEFF/, '')

/** Returns nothing when the file is missing. Any other failure is passed on, such as when another program holds the file. */
export function unlessMissing<Content>(read: () => Content): Content | undefined {
  try {
    return read()
  } catch (error) {
    if (['ENOENT', 'ENOTDIR'].includes((error as NodeJS.ErrnoException).code ?? '')) return undefined
    throw error
  }
}
