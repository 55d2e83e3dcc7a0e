import type { Incoming, IncomingType } from '#shared/ocs/messages'
import type { AppStore } from '#shared/store/store'
import type { FirmwareRuns } from '../firmware-runs'
import type { Send } from '../send'

export type LogArchiveOutcome = { success: true; filePath: string } | { success: false; message?: string }

/** Services of the host that take messages of their own. */
export interface OcsServices {
  prepareLogsArchive?(requestId: string, directoryPath: string): Promise<LogArchiveOutcome>
  onTenantAccessorPendingInvitations?(message: Incoming<'TenantAccessorPendingInvitationsResponse'>): void
  onTenantAccessorInvitationUserResponse?(message: Incoming<'TenantAccessorInvitationUserResponse'>): void
}

/** What a message may need to take effect. */
export interface Context {
  store: AppStore
  send: Send
  later(ms: number, action: () => void): void
  firmwareRuns: FirmwareRuns
  services: OcsServices
}

export type Handlers<Type extends IncomingType = IncomingType> = {
  [Each in Type]: (message: Incoming<Each>, context: Context) => void | Promise<void>
}
