import { readFileSync } from 'node:fs'

/** Editors on Windows begin a text with a mark that JSON doesn't allow. */
export const readText = (path: string): string => readFileSync(path, 'utf8').replace(/^\uFEFF/, '')
