import { readFileSync } from 'node:fs'

/** Editors on Windows begin a text with a mark that JSON doesn't allow. */
export const readText = (path: string): string => readFileSync(path, 'utf8').replace(/^\uFEFF/, '')

/** Nothing when there is no such file. Fails while another program keeps it from being read. */
export function unlessMissing<Content>(read: () => Content): Content | undefined {
  try {
    return read()
  } catch (error) {
    if (['ENOENT', 'ENOTDIR'].includes((error as NodeJS.ErrnoException).code ?? '')) return undefined
    throw error
  }
}
