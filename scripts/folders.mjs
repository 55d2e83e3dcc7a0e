import { homedir } from 'node:os'
import { join } from 'node:path'

/** A file that the device service keeps where its clients look for it. */
export const serviceFile = ({ ALLUSERSPROFILE = '' }, name) => join(ALLUSERSPROFILE, 'Vexo', 'Orvel Control Service', name)

/**
 * The service's and the application's folders for a start from the sources. Elsewhere than on Linux an installed Quorra
 * has its own, which stay as they are.
 */
export function ownFolders() {
  const parent = process.env.XDG_DATA_HOME ?? process.env.LOCALAPPDATA ?? join(homedir(), '.local', 'share')
  const folder = join(parent, process.platform === 'linux' ? 'Quorra' : 'Quorra Development')
  return { ALLUSERSPROFILE: join(folder, 'machine'), ProgramFiles: join(folder, 'programs'), LOCALAPPDATA: join(folder, 'local') }
}
