import { mkdirSync, mkdtempSync, readdirSync, rmSync, symlinkSync, utimesSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { text } from 'node:stream/consumers'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openPromise } from 'yauzl'
import { setLogWriter } from '#shared/log'
import { createLogArchive, prepareLogsArchive } from './archive'

let folder: string
beforeEach(() => {
  setLogWriter(() => {})
  folder = mkdtempSync(join(tmpdir(), 'quorra-archive-'))
  mkdirSync(join(folder, 'chosen'))
})
afterEach(() => {
  vi.unstubAllEnvs()
  rmSync(folder, { recursive: true, force: true })
})

function onSystem(platform: NodeJS.Platform, variables: string[], files: string[]): void {
  vi.spyOn(process, 'platform', 'get').mockReturnValue(platform)
  for (const name of ['LOCALAPPDATA', 'ProgramData', 'HOME']) {
    vi.stubEnv(name, variables.includes(name) ? join(folder, name) : undefined)
  }
  for (const file of files) {
    mkdirSync(dirname(join(folder, file)), { recursive: true })
    writeFileSync(join(folder, file), file)
  }
}

/** The files of an archive with their content. */
async function unpack(path: string): Promise<Record<string, string>> {
  const zip = await openPromise(path)
  const files: Record<string, string> = {}
  for await (const entry of zip.eachEntry()) files[entry.fileName] = await text(await zip.openReadStreamPromise(entry))
  return files
}

/** Windows lets only administrators make links. */
const canMakeLinks = process.platform !== 'win32'

test.runIf(canMakeLinks)(
  'an archive on Windows leaves out links, earlier archives, and firmware packages directly in the folder DFU',
  async () => {
    onSystem(
      'win32',
      ['LOCALAPPDATA', 'ProgramData'],
      [
        'LOCALAPPDATA/Vexo/Quorra/Logs/main.log',
        'ProgramData/Vexo/DFU/dfu.log',
        'ProgramData/Vexo/DFU/Firmware.ZIP',
        'ProgramData/Vexo/DFU/old/firmware.zip',
        'ProgramData/Vexo/quorra-logs-41.zip',
        'secret',
      ],
    )
    symlinkSync(join(folder, 'secret'), join(folder, 'ProgramData/Vexo/link.log'))
    // Windows gives this date to files that have lost theirs.
    utimesSync(join(folder, 'ProgramData/Vexo/DFU/dfu.log'), new Date('1601-01-01'), new Date('1601-01-01'))
    const answer = await prepareLogsArchive('42', join(folder, 'ProgramData/Vexo'))
    const filePath = join(folder, 'ProgramData/Vexo/quorra-logs-42.zip')
    expect(answer).toEqual({ success: true, filePath })
    expect(await unpack(filePath)).toEqual({
      'application-logs/AppDataLocal/Quorra/Logs/main.log': 'LOCALAPPDATA/Vexo/Quorra/Logs/main.log',
      'application-logs/ProgramData/DFU/dfu.log': 'ProgramData/Vexo/DFU/dfu.log',
      'application-logs/ProgramData/DFU/old/firmware.zip': 'ProgramData/Vexo/DFU/old/firmware.zip',
    })
  },
)

test('of all crash reports, an archive on macOS holds only those of our programs', async () => {
  const reports = 'HOME/Library/Logs/DiagnosticReports'
  onSystem('darwin', ['HOME'], [`${reports}/Quorra-1.ips`, `${reports}/Safari-1.ips`, `${reports}/Retired/Quorra-0.ips`])
  await createLogArchive(join(folder, 'logs.zip'), true, [])
  const names = Object.keys(await unpack(join(folder, 'logs.zip')))
  // On a real Mac the archive holds the system's installation log too.
  expect(names.filter((name) => name.endsWith('.ips'))).toEqual(['application-logs/DiagnosticReports/Quorra-1.ips'])
})

test('an archive that cannot be written leaves no unfinished file behind', async () => {
  onSystem('linux', [], ['chosen/headset-logs.gz'])
  mkdirSync(join(folder, 'chosen', 'logs.zip'))
  const logs = [{ path: join(folder, 'chosen/headset-logs.gz'), name: 'headset-logs.gz' }]
  await expect(createLogArchive(join(folder, 'chosen', 'logs.zip'), false, logs)).rejects.toThrow()
  expect(readdirSync(join(folder, 'chosen')).sort()).toEqual(['headset-logs.gz', 'logs.zip'])
})

test('an archive without a single log is not written', async () => {
  onSystem('linux', [], [])
  const path = join(folder, 'chosen', 'logs.zip')
  expect(await createLogArchive(path, true, [])).toMatchObject({ success: false })
  expect(readdirSync(join(folder, 'chosen'))).toEqual([])
})
