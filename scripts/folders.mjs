import { homedir } from 'node:os'
import { join } from 'node:path'

/** A file that the device service keeps where its clients look for it. */
export function serviceFile({ ALLUSERSPROFILE }, name) {
  const folder = process.platform === 'darwin' ? join(homedir(), 'Library', 'Application Support') : (ALLUSERSPROFILE ?? '')
  return join(folder, 'Vexo', 'Orvel Control Service', name)
}

/** The service's and the application's folders, for a machine on which no installer has made them. */
export function ownFolders() {
  const folder = join(process.env.XDG_DATA_HOME ?? process.env.LOCALAPPDATA ?? join(homedir(), '.local', 'share'), 'Quorra')
  return { ALLUSERSPROFILE: join(folder, 'machine'), ProgramFiles: join(folder, 'programs'), LOCALAPPDATA: join(folder, 'local') }
}
