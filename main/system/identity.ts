import { app } from 'electron'

const DEVELOPMENT = 'Quorra Development'

/**
 * Whether this is an installed Quorra. One that runs from its sources has other names and folders, so as not to disturb an
 * installed one. On Linux it counts as installed, as there is no other.
 */
export const isInstalled = (): boolean => app.isPackaged || process.platform === 'linux'

/** The name of the application's folders. */
export const folderName = (): string => (isInstalled() ? 'Quorra' : DEVELOPMENT)

/** Sets the names by which the system tells applications and their keys, shortcuts and windows apart. */
export function setupIdentity(): void {
  if (!isInstalled()) app.setName(DEVELOPMENT)
  if (process.platform === 'win32') app.setAppUserModelId(isInstalled() ? 'com.vexo.quorra' : 'com.vexo.quorra.development')
}
