import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { TenantInvitation } from '../ocs/records'

export type { TenantInvitation }

export interface TenantInvitationState {
  pendingInvitations: TenantInvitation[]
  acceptedInvitations: TenantInvitation[]
}

const initialState: TenantInvitationState = { pendingInvitations: [], acceptedInvitations: [] }

const without = (invitations: TenantInvitation[], id: string) => invitations.filter((invitation) => invitation.id !== id)

export const tenantInvitationSlice = createSlice({
  name: 'tenantInvitation',
  initialState,
  reducers: {
    addTenantInvitationBulk(state, { payload }: PayloadAction<TenantInvitation[]>) {
      const pending = new Set(state.pendingInvitations.map(({ id }) => id))
      state.pendingInvitations.push(...payload.filter(({ id }) => !pending.has(id)))
    },
    removeTenantInvitation(state, { payload: id }: PayloadAction<string>) {
      state.pendingInvitations = without(state.pendingInvitations, id)
    },
    clearTenantInvitations: () => initialState,
    acceptTenantInvitation(state, { payload: id }: PayloadAction<string>) {
      const invitation = state.pendingInvitations.find((pending) => pending.id === id)
      if (!invitation) return
      state.pendingInvitations = without(state.pendingInvitations, id)
      const accepted = state.acceptedInvitations.findIndex((before) => before.id === id)
      if (accepted < 0) state.acceptedInvitations.push(invitation)
      else state.acceptedInvitations[accepted] = invitation
    },
    removeAcceptedInvitation(state, { payload: id }: PayloadAction<string>) {
      state.acceptedInvitations = without(state.acceptedInvitations, id)
    },
  },
})

export const { addTenantInvitationBulk, removeTenantInvitation, clearTenantInvitations, acceptTenantInvitation, removeAcceptedInvitation } =
  tenantInvitationSlice.actions
