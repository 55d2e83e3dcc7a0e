import { lstat, open, readdir } from 'node:fs/promises'
import { join } from 'node:path'
import { log } from '#shared/log'
import type { LogSource } from './log-sources'

interface CollectedFile {
  path: string
  /** Relative to its source's folder. */
  name: string
  changed: Date
}

/** In a pattern `*` and `?` match only within one file or folder name, `**` also across folders. */
function matches(name: string, patterns: readonly string[]): boolean {
  const toRegExp = (pattern: string) =>
    pattern.replace(/\*\*|[*?]|[\\^$.+()[\]{}|]/g, (found) => ({ '**': '.*', '*': '[^/]*', '?': '.' })[found] ?? `\\${found}`)
  return patterns.some((pattern) => new RegExp(`^${toRegExp(pattern)}$`, 'is').test(name))
}

/** Finds out when a file was changed. Returns nothing for one that can't be read, as a program has locked it or it is another user's. */
async function examine(path: string, name: string): Promise<CollectedFile[]> {
  try {
    const file = await open(path)
    const { mtime } = await file.stat()
    await file.close()
    return [{ path, name, changed: mtime }]
  } catch (error) {
    log.warn(`Log export: Cannot access path ${path}:`, error)
    return []
  }
}

/** Lists the files in a source's folder, without links. Opens them one by one, as the system limits how many can be open. */
export async function collectLogFiles({ folder, without = [], only }: LogSource): Promise<CollectedFile[]> {
  const collect = async (inner: string): Promise<CollectedFile[]> => {
    const entries = await readdir(join(folder, inner), { withFileTypes: true }).catch((error: unknown) => {
      log.warn(`Log export: Cannot read directory ${join(folder, inner)}:`, error)
      return []
    })
    const files: CollectedFile[] = []
    for (const entry of entries) {
      const name = inner + entry.name
      if (matches(name, without)) continue
      if (entry.isDirectory() && !only) files.push(...(await collect(`${name}/`)))
      if (entry.isFile() && (!only || matches(name, only))) files.push(...(await examine(join(folder, name), name)))
    }
    return files
  }
  const found = await lstat(folder).catch(() => undefined)
  if (found?.isDirectory()) return collect('')
  log.info(`Log export: ${found ? 'Path is not a directory' : 'Directory not found'}, skipping: ${folder}`)
  return []
}
