import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** By device: whether its admin password was verified since the application started. */
export type AdminPasswordState = Record<string, boolean>

export const adminPasswordSlice = createSlice({
  name: 'adminPassword',
  initialState: {} as AdminPasswordState,
  reducers: {
    setAdminPasswordVerified(state, { payload }: PayloadAction<{ deviceId: string; verified: boolean }>) {
      state[payload.deviceId] = payload.verified
    },
    resetAdminPasswordVerified(state, { payload }: PayloadAction<{ deviceId: string }>) {
      state[payload.deviceId] = false
    },
  },
})

export const { setAdminPasswordVerified, resetAdminPasswordVerified } = adminPasswordSlice.actions
