import type * as Electron from 'electron'
import { desktop } from '../desktop/desktop'

/** Only notes addresses, as a server has no browser to open them in. */
export const shell = {
  async openExternal(url: string): Promise<void> {
    desktop.openedAddresses.push(url)
    console.log(`Would open ${new URL(url).origin}`)
  },
} satisfies Partial<Electron.Shell>
