import { join } from 'node:path'
import { log } from '#shared/log'

const SERVICE = join('Vexo', 'Orvel Control Service')

// macOS has neither ALLUSERSPROFILE nor ProgramFiles, unless a simulated service has its folders there.

function programDataFolder(): string {
  if (process.env.ALLUSERSPROFILE) return process.env.ALLUSERSPROFILE
  if (process.platform !== 'darwin') throw new Error('Program data folder is not defined.')
  if (!process.env.HOME) throw new Error('HOME environment variable is not defined on Mac.')
  return join(process.env.HOME, 'Library', 'Application Support')
}

/** A file that the device service keeps for its clients, such as the one with its port. */
export function getProgramDataPath(fileName: string): string {
  const path = join(programDataFolder(), SERVICE, fileName)
  log.debug(`Program data path for file "${fileName}" is ${path}`)
  return path
}

/** A file in the folder where the device service is installed. */
export function getProgramFilePath(fileName: string): string {
  if (!process.env.ProgramFiles) {
    if (process.platform !== 'darwin') throw new Error('ProgramFiles environment variable is not defined.')
    log.warn('WARNING: this method is not used on Mac')
    return ''
  }
  const path = join(process.env.ProgramFiles, SERVICE, fileName)
  log.debug(`Program file path for ${fileName} is ${path}`)
  return path
}
