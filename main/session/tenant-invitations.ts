import { log as mainLog } from '#shared/log'
import { clearSettingCategoryNotification, postNotificationI18n, postSettingCategoryNotification } from '#shared/notifications/toasts'
import type { Incoming } from '#shared/ocs/messages'
import { setSettingMetadata } from '#shared/slices/appSettings'
import {
  acceptTenantInvitation,
  addTenantInvitationBulk,
  clearTenantInvitations,
  removeAcceptedInvitation,
  removeTenantInvitation,
} from '#shared/slices/tenantInvitation'
import { selectAcceptedInvitationById, selectPendingInvitationById, selectPendingInvitations } from '#shared/store/selectors'
import { store } from '#shared/store/store'
import type { Send } from '../ocs/software-updates'

const log = mainLog.scope('SESSION')
const { dispatch, getState } = store

/** The settings page marks the category until every invitation is answered. */
const badgeOf = (id: string) => ({ categoryName: 'Account', notificationId: `tenant-invitation-${id}` })

function removeBadge(id: string): void {
  const { categoryName, notificationId } = badgeOf(id)
  clearSettingCategoryNotification(categoryName, notificationId)
}

/** The row of the settings page shows while there is something to answer. */
const updateRow = () =>
  dispatch(
    setSettingMetadata({
      settingName: 'TenantInvitations',
      meta: { hidden: selectPendingInvitations(getState()).length === 0 },
    }),
  )

export function onTenantAccessorPendingInvitations({
  pendingInvitations = [],
}: Incoming<'TenantAccessorPendingInvitationsResponse'>): void {
  log.info('Received tenant accessor pending invitations:', pendingInvitations.length)
  const added = pendingInvitations.filter(({ id }) => !selectPendingInvitationById(id, getState()))
  dispatch(addTenantInvitationBulk(added))
  postSettingCategoryNotification(added.map(({ id }) => badgeOf(id)))
  updateRow()
}

/** Answers an invitation. One whose answer can't be sent stays, to be answered later. */
function respond(id: string, send: Send, isAccepted: boolean): void {
  log.info(`${isAccepted ? 'Accepting' : 'Rejecting'} user invitation request:`, id)
  const invitation = selectPendingInvitationById(id, getState())
  if (!invitation) {
    log.warn('No invitation found for id:', id)
    return
  }
  if (!send({ type: isAccepted ? 'TenantAccesorUserAcceptInvitation' : 'TenantAccesorUserDeclineInvitation', id })) return
  if (isAccepted) dispatch(acceptTenantInvitation(id))
  else postNotificationI18n('NOTIFICATIONS.TENANT_INVITE_DECLINED', 'warning', { tenantName: invitation.tenantName })
  dispatch(removeTenantInvitation(id))
  removeBadge(id)
  updateRow()
}

export const acceptUserInvitationRequest = (id: string, send: Send): void => respond(id, send, true)
export const rejectUserInvitationRequest = (id: string, send: Send): void => respond(id, send, false)

/** `onJoined` runs when the user belongs to the new tenant. */
export function onTenantAccessorInvitationUserResponse(
  { id, responseType, error }: Incoming<'TenantAccessorInvitationUserResponse'>,
  onJoined: () => void,
): void {
  const invitation = selectAcceptedInvitationById(id, getState())
  if (responseType === 'Accepted') {
    if (invitation) {
      log.info('Invitation accepted for id:', id)
      postNotificationI18n('NOTIFICATIONS.TENANT_INVITE_SUCCESS', 'success', { tenantName: invitation.tenantName })
      onJoined()
    } else {
      log.warn('No accepted invitation found for id:', id)
    }
  } else if (responseType === 'Declined') {
    log.info('Invitation declined for id:', id)
  } else {
    log.error('Invitation response unknown for id:', id, error)
    postNotificationI18n('NOTIFICATIONS.TENANT_SWITCH_FAILED', 'error')
  }
  if (invitation) dispatch(removeAcceptedInvitation(id))
}

export function clearInvitations(): void {
  log.info('Clearing all invitations')
  for (const { id } of selectPendingInvitations(getState())) removeBadge(id)
  dispatch(clearTenantInvitations())
  updateRow()
}
