import { join } from 'node:path'
import { log } from '#shared/log'

const SERVICE = join('Vexo', 'Orvel Control Service')

function programDataFolder(): string {
  if (process.platform !== 'darwin') {
    if (!process.env.ALLUSERSPROFILE) throw new Error('Program data folder is not defined.')
    return process.env.ALLUSERSPROFILE
  }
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
  if (process.platform === 'darwin') {
    log.warn('WARNING: this method is not used on Mac')
    return ''
  }
  if (!process.env.ProgramFiles) throw new Error('ProgramFiles environment variable is not defined.')
  const path = join(process.env.ProgramFiles, SERVICE, fileName)
  log.debug(`Program file path for ${fileName} is ${path}`)
  return path
}
