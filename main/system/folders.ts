import { homedir } from 'node:os'
import { join } from 'node:path'
import { app } from 'electron'
import { folderName } from './identity'

const ownFolder = () => join('Vexo', folderName())

const getAppLocalDataFolder = (): string => join(process.env.LOCALAPPDATA ?? join(homedir(), 'AppData', 'Local'), ownFolder())

export const getLogsFolder = (): string => join(getAppLocalDataFolder(), 'Logs')

/** Holds settings, the session, the token cache and the page's own storage. */
export const getAppDataFolder = (): string => join(app.getPath('appData'), ownFolder())

/** Sets the application's folders. Runs before anything else, as all other paths depend on them. */
export function configureAppPaths(): void {
  if (process.platform === 'darwin') {
    const applicationSupport = join(process.env.HOME ?? '', 'Library', 'Application Support')
    process.env.LOCALAPPDATA = applicationSupport
    process.env.ProgramData = applicationSupport
  }
  app.setAppLogsPath(getLogsFolder())
  app.setPath('userData', getAppDataFolder())
  app.setPath('sessionData', getAppDataFolder())
}
