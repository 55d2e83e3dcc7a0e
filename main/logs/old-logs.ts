import { mkdir, readdir, stat, unlink } from 'node:fs/promises'
import { join } from 'node:path'
import { log } from '#shared/log'

const MAX_AGE = 14 * 24 * 60 * 60 * 1000
const MOST_FILES = 10

interface LogFileStats {
  path: string
  changed: number
}

/** The folder's files, the latest first. */
async function collectFileStats(folder: string, names: string[]): Promise<LogFileStats[]> {
  const stats = await Promise.all(
    names.map(async (name) => {
      const path = join(folder, name)
      const found = await stat(path).catch(() => undefined)
      return found?.isFile() ? [{ path, changed: found.mtimeMs }] : []
    }),
  )
  return stats.flat().sort((a, b) => b.changed - a.changed)
}

async function deleteOldOrExcessLogs(files: LogFileStats[], oldest: number, keep = MOST_FILES): Promise<void> {
  const unwanted = files.filter(({ changed }, index) => changed < oldest || index >= keep)
  await Promise.all(
    unwanted.map(({ path }) =>
      unlink(path).then(
        () => log.info(`Deleted old log file: ${path}`),
        (error: unknown) => log.error('Could not delete file.', error),
      ),
    ),
  )
}

export async function clearOldLogs(folder: string): Promise<void> {
  try {
    await mkdir(folder, { recursive: true })
    const files = await collectFileStats(folder, await readdir(folder))
    await deleteOldOrExcessLogs(files, Date.now() - MAX_AGE)
  } catch (error) {
    log.error('Could not list the directory during log clearing process.', error)
  }
}
