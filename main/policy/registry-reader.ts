import { execFile } from 'node:child_process'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { getProgramFilePath } from '../system/service-folders'
import { readText } from './read-text'

type Values = Record<string, unknown>

/** Lines such as `    Tenant Token    REG_SZ    abc`; the names are compared without regard to case, as Windows does. */
export function parseRegOutput(output: string, valueNames: readonly string[]): Values {
  const lines = Array.from(output.matchAll(/^ {4}(.+?) {4}REG_(?:EXPAND_)?SZ {4}(.*?)\r?$/gm))
  return Object.fromEntries(
    valueNames.flatMap((name) => {
      const line = lines.find(([, found]) => found!.toLowerCase() === name.toLowerCase())
      return line ? [[name, line[2]]] : []
    }),
  )
}

async function queryRegistry(keyPath: string, valueNames: readonly string[]): Promise<Values> {
  const tool = join(process.env.SystemRoot ?? 'C:\\Windows', 'System32', 'reg.exe')
  const { stdout } = await promisify(execFile)(tool, ['query', `HKLM\\${keyPath}`], { windowsHide: true })
  return parseRegOutput(stdout, valueNames)
}

/** Machines without a registry have the values in a file beside the device service's own. */
function readValuesFile(): Values {
  const path = getProgramFilePath('registry.json')
  return existsSync(path) ? JSON.parse(readText(path)) : {}
}

/** Values of the machine's part of the registry, by name. */
export const ReadRegistryValuesFromKey = async (keyPath: string, valueNames: readonly string[]): Promise<Values> =>
  process.platform === 'win32' ? queryRegistry(keyPath, valueNames) : readValuesFile()
