import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

export interface LogCollectionState {
  /** Logs are being collected for support, whether or not a window is open. */
  isRunning: boolean
}

const initialState: LogCollectionState = { isRunning: false }

export const logCollectionSlice = createSlice({
  name: 'logCollection',
  initialState,
  reducers: {
    setLogCollectionRunning(state, { payload }: PayloadAction<boolean>) {
      state.isRunning = payload
    },
  },
})

export const { setLogCollectionRunning } = logCollectionSlice.actions
