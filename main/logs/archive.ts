import { createReadStream, createWriteStream } from 'node:fs'
import { lstat, rename, rm, unlink } from 'node:fs/promises'
import { basename, dirname, join, resolve } from 'node:path'
import { PassThrough } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import { ZipFile } from 'yazl'
import type { LogArchiveResult } from '#bridge/contract'
import { log } from '#shared/log'
import { collectLogFiles } from './collect'
import { logSources } from './log-sources'

/** A log may grow, shrink or vanish while it is packed: what can still be read of it is taken. */
function contentOf(path: string): PassThrough {
  const content = new PassThrough()
  const file = createReadStream(path)
  file.on('error', (error) => {
    log.warn(`Log export: Error processing ${path}:`, error)
    content.end()
  })
  return file.pipe(content)
}

function add(zip: ZipFile, path: string, to: string, changed?: Date): void {
  try {
    zip.addReadStreamLazy(to, { compressionLevel: 9, mtime: changed }, (use) => use(null, contentOf(path)))
  } catch (error) {
    log.warn(`Log export: Error processing ${path}:`, error)
  }
}

/** Archives lie among the logs, and would each hold all the earlier ones. */
const isArchive = (path: string, archivePath: string) =>
  /^quorra-logs.*\.zip/.test(basename(path)) || resolve(path) === resolve(archivePath)

async function addApplicationLogs(zip: ZipFile, archivePath: string): Promise<void> {
  for (const source of logSources()) {
    for (const { path, name, changed } of await collectLogFiles(source)) {
      if (!isArchive(path, archivePath)) add(zip, path, `application-logs/${source.to}/${name}`, changed)
    }
  }
}

/** They are deleted afterwards, so that nothing but files beside the archive may pass for them. */
async function acceptDeviceLogs(paths: readonly string[], archivePath: string): Promise<string[]> {
  const accepted: string[] = []
  for (const path of paths) {
    const found = await lstat(path).catch(() => undefined)
    if (!found) log.warn(`Device log file does not exist: ${path}`)
    else if (found.isFile() && dirname(resolve(path)) === dirname(resolve(archivePath))) accepted.push(path)
    else log.error(`Refused as a device log file: ${path}`)
  }
  return accepted
}

/** The file has its name only once it is complete. */
async function write(zip: ZipFile, path: string): Promise<void> {
  const unfinished = `${path}.part`
  try {
    zip.end()
    await pipeline(zip.outputStream, createWriteStream(unfinished))
    await rename(unfinished, path)
  } catch (error) {
    log.error('Failed to create zip file:', error)
    await rm(unfinished, { force: true })
    throw error
  }
}

/** Packs logs for support. Device logs are temporary files of the caller, and gone once they are packed. */
export async function createLogArchive(
  archivePath: string,
  withAppLogs: boolean,
  deviceLogs: readonly string[],
): Promise<LogArchiveResult> {
  const zip = new ZipFile()
  if (withAppLogs) await addApplicationLogs(zip, archivePath)
  else log.info('User opted out of including application logs in the support zip.')
  const accepted = await acceptDeviceLogs(deviceLogs, archivePath)
  for (const path of accepted) add(zip, path, `device-logs/${basename(path)}`)
  await write(zip, archivePath)
  for (const path of accepted) {
    await unlink(path).catch(() => log.warn(`Failed to clean up temporary device log file: ${path}`))
  }
  log.info('Zip file saved to:', archivePath)
  return { success: true, filePath: archivePath }
}

/** Packs the application's logs where the device service wants them. */
export async function prepareLogsArchive(requestId: string, folder: string): Promise<LogArchiveResult> {
  log.info(`Preparing device logs with requestId: ${requestId}, path: ${folder}`)
  return createLogArchive(join(folder, `quorra-logs-${requestId}.zip`), true, [])
}
