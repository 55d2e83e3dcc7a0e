import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** The Microsoft account that the calendar is read from. */
export interface MsAuthState {
  accessToken?: string
  /** ISO 8601. */
  expiresOn?: string
  user: { username?: string; email?: string }
}

const initialState: MsAuthState = { user: {} }

export const msAuthSlice = createSlice({
  name: 'msAuth',
  initialState,
  reducers: {
    updateAuth: (state, { payload }: PayloadAction<Partial<MsAuthState>>) => ({ ...state, ...payload }),
    clearAuth: () => initialState,
  },
})

export const { updateAuth, clearAuth } = msAuthSlice.actions
