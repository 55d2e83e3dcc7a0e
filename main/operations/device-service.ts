import { store } from '#shared/store/store'
import { handle } from '../ipc/handle'
import { OCSWrapper } from '../ocs/client'
import type { OcsServices } from '../ocs/handlers/context'
import { authenticationApi } from '../session/cloud-session'
import { onTenantAccessorInvitationUserResponse, onTenantAccessorPendingInvitations } from '../session/tenant-invitations'

/** Services of the host to which messages of the device service are passed on. */
const services: OcsServices = {
  prepareLogsArchive: async (...request) => (await import('../logs/archive')).prepareLogsArchive(...request),
  onTenantAccessorPendingInvitations,
  onTenantAccessorInvitationUserResponse: (message) => onTenantAccessorInvitationUserResponse(message, authenticationApi),
}

/** The application's one link to the device service. */
export const ocsClient = new OCSWrapper(store, services)

export function registerOcsOperations(): void {
  handle('sendOcsMessage', (...request) => ocsClient.handleIpcData(...request))
  handle('downloadAppLogs', async (...request) => (await import('../logs/collection')).collectLogs(ocsClient, ...request))
}
