import { store } from '#shared/store/store'
import { handle } from '../ipc/handle'
import { authenticationApi } from '../session/cloud-session'
import {
  onTenantAccessorInvitationUserResponse,
  onTenantAccessorPendingInvitations,
} from '../session/tenant-invitations'
import { OCSWrapper } from './client'
import type { OcsServices } from './handlers/context'

/** Host services that take messages of the device service: one line each. */
const services: OcsServices = {
  prepareLogsArchive: async (...request) => (await import('../logs/archive')).prepareLogsArchive(...request),
  onTenantAccessorPendingInvitations,
  onTenantAccessorInvitationUserResponse: (message) =>
    onTenantAccessorInvitationUserResponse(message, authenticationApi.refreshTenant),
}

/** The application's one link to the device service. */
export const ocsClient = new OCSWrapper(store, services)

export const registerOcsOperations = (): void =>
  handle('sendOcsMessage', (...request) => ocsClient.handleIpcData(...request))
