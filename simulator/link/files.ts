import { existsSync } from 'node:fs'
import { mkdir, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'

export interface Folders {
  /** Where the service tells its port and the cloud environment. */
  programData: string
  /** Where the service is installed, with its settings and the administrator's. */
  programFiles: string
}

const serviceFolder = ['Vexo', 'Orvel Control Service']

/** The service's folders on this machine, as the application looks for them. */
export function machineFolders({ ALLUSERSPROFILE, ProgramFiles, HOME }: NodeJS.ProcessEnv = process.env): Folders {
  const shared = ALLUSERSPROFILE ?? (process.platform === 'darwin' && HOME ? join(HOME, 'Library', 'Application Support') : undefined)
  if (!shared) throw new Error('Set ALLUSERSPROFILE to the folder in which the application looks for the service.')
  return { programData: join(shared, ...serviceFolder), programFiles: join(ProgramFiles ?? shared, ...serviceFolder) }
}

const portFile = ({ programData }: Folders): string => join(programData, 'SocketPortNumber')

/** Announces the service. The port comes last: whoever finds it may connect at once. */
export async function announce(folders: Folders, port: number): Promise<void> {
  await mkdir(folders.programData, { recursive: true })
  await mkdir(folders.programFiles, { recursive: true })
  const settings = join(folders.programFiles, 'appsettings.json')
  if (!existsSync(settings)) await writeFile(settings, JSON.stringify({ Orvel: { Production: {} } }, null, 2))
  const environment = join(folders.programData, 'OrvelEnvironment')
  if (!existsSync(environment)) await writeFile(environment, 'Production')
  await writeFile(portFile(folders), String(port))
}

export const withdraw = (folders: Folders): Promise<void> => rm(portFile(folders), { force: true })
