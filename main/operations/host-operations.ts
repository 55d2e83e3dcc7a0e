import { log } from '#shared/log'
import { startMirroring } from '../ipc/mirroring'
import { setRedaction } from '../logs/lines'
import { redactMessages } from '../ocs/redact'
import { registerApplicationOperations } from './application-operations'
import { registerFileOperations } from './file-operations'
import { registerWindowOperations } from './window-operations'

/** What the page may ask of the host. Services register their own channels beside these. */
export function registerIpcHandlers(): void {
  log.info('Registering IPC handlers...')
  setRedaction(redactMessages)
  startMirroring()
  registerWindowOperations()
  registerFileOperations()
  registerApplicationOperations()
  log.info('IPC handlers registered.')
}
