import { handle } from '../ipc/handle'
import { fetchIfDue } from '../meetings/meeting-service'
import { msLogout, startMsLogin } from '../meetings/ms-auth'
import { refreshTokens } from '../session/access-token'
import { authenticationApi } from '../session/cloud-session'
import { acceptUserInvitationRequest, rejectUserInvitationRequest } from '../session/tenant-invitations'
import { ocsClient } from './device-service'

export function registerAccountOperations(): void {
  handle('login', authenticationApi.startLogin)
  handle('logout', authenticationApi.logout)
  handle('refreshLogin', async () => void (await refreshTokens()))
  handle('connectCalendar', startMsLogin)
  handle('disconnectCalendar', msLogout)
  handle('fetchMeetings', fetchIfDue)
  handle('acceptTenantInvitation', (id) => acceptUserInvitationRequest(id, (message) => ocsClient.sendMessage(message)))
  handle('rejectTenantInvitation', (id) => rejectUserInvitationRequest(id, (message) => ocsClient.sendMessage(message)))
}
