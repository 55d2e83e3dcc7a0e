import { createReadStream } from 'node:fs'
import { lstat, unlink } from 'node:fs/promises'
import { basename, dirname, join, resolve } from 'node:path'
import { PassThrough } from 'node:stream'
import { ZipFile } from 'yazl'
import type { DeviceLogFile, LogArchiveResult } from '#bridge/contract'
import { log } from '#shared/log'
import { saveFile } from '../storage/save-file'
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

interface PackedFile {
  path: string
  /** Its place in the archive. */
  to: string
  changed?: Date
}

function add(zip: ZipFile, { path, to, changed }: PackedFile): void {
  try {
    zip.addReadStreamLazy(to, { compressionLevel: 9, mtime: changed }, (use) => use(null, contentOf(path)))
  } catch (error) {
    log.warn(`Log export: Error processing ${path}:`, error)
  }
}

/** Archives lie among the logs, and would each hold all the earlier ones. */
const isArchive = (path: string, archivePath: string) =>
  /^quorra-logs.*\.zip/.test(basename(path)) || resolve(path) === resolve(archivePath)

async function findApplicationLogs(archivePath: string): Promise<PackedFile[]> {
  const found: PackedFile[] = []
  for (const source of logSources()) {
    for (const { path, name, changed } of await collectLogFiles(source)) {
      if (!isArchive(path, archivePath)) found.push({ path, to: `application-logs/${source.to}/${name}`, changed })
    }
  }
  return found
}

/** They are deleted afterwards, so that nothing but files beside the archive may pass for them. */
async function acceptDeviceLogs(logs: readonly DeviceLogFile[], archivePath: string): Promise<PackedFile[]> {
  const accepted: PackedFile[] = []
  for (const { path, name } of logs) {
    const found = await lstat(path).catch(() => undefined)
    if (!found) log.warn(`Device log file does not exist: ${path}`)
    else if (found.isFile() && dirname(resolve(path)) === dirname(resolve(archivePath)))
      accepted.push({ path, to: `device-logs/${basename(name)}` })
    else log.error(`Refused as a device log file: ${path}`)
  }
  return accepted
}

async function write(zip: ZipFile, path: string): Promise<void> {
  try {
    zip.end()
    await saveFile(path, zip.outputStream)
  } catch (error) {
    log.error('Failed to create zip file:', error)
    throw error
  }
}

/** Packs logs for support. Device logs are temporary files of the caller, and gone once they are packed. */
export async function createLogArchive(
  archivePath: string,
  withAppLogs: boolean,
  deviceLogs: readonly DeviceLogFile[],
): Promise<LogArchiveResult> {
  if (!withAppLogs) log.info('User opted out of including application logs in the support zip.')
  const applicationLogs = withAppLogs ? await findApplicationLogs(archivePath) : []
  const accepted = await acceptDeviceLogs(deviceLogs, archivePath)
  const files = [...applicationLogs, ...accepted]
  if (files.length === 0) return { success: false, message: 'There are no logs to pack.' }

  const zip = new ZipFile()
  for (const file of files) add(zip, file)
  await write(zip, archivePath)
  for (const { path } of accepted) {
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
