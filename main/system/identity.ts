import { app } from 'electron'

const DEVELOPMENT = 'Quorra Development'

/**
 * Whether this is the Quorra that people use. One that runs from its sources may have an installed one beside it, except
 * on Linux, and takes neither its data nor its place in the system.
 */
export const isInstalled = (): boolean => app.isPackaged || process.platform === 'linux'

/** The name of the application's folders. */
export const folderName = (): string => (isInstalled() ? 'Quorra' : DEVELOPMENT)

/** The system keeps keys, shortcuts and windows apart by these names. */
export function setupIdentity(): void {
  if (!isInstalled()) app.setName(DEVELOPMENT)
  if (process.platform === 'win32') app.setAppUserModelId(isInstalled() ? 'com.vexo.quorra' : 'com.vexo.quorra.development')
}
