import { homedir } from 'node:os'
import { join } from 'node:path'

/** The path of a file in which the device service tells its clients how to reach it. */
export const serviceFile = ({ ALLUSERSPROFILE = '' }, name) => join(ALLUSERSPROFILE, 'Vexo', 'Orvel Control Service', name)

/**
 * The folders that the device service and Quorra use when started from the sources. On Windows and macOS the data of an
 * installed Quorra stays untouched.
 */
export function ownFolders() {
  const parent = process.env.XDG_DATA_HOME ?? process.env.LOCALAPPDATA ?? join(homedir(), '.local', 'share')
  const folder = join(parent, process.platform === 'linux' ? 'Quorra' : 'Quorra Development')
  return { ALLUSERSPROFILE: join(folder, 'machine'), ProgramFiles: join(folder, 'programs'), LOCALAPPDATA: join(folder, 'local') }
}
