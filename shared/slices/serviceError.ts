import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** An error as the device service reports it. */
export interface OcsErrorRecord {
  type: 'Error'
  code: number
  message?: string
  source?: string
}

export interface ServiceErrorState {
  latestError: OcsErrorRecord | null
}

export const serviceErrorSlice = createSlice({
  name: 'serviceError',
  initialState: { latestError: null } as ServiceErrorState,
  reducers: {
    updateServiceLatestError(state, { payload }: PayloadAction<OcsErrorRecord>) {
      state.latestError = payload
    },
    resetServiceLatestError(state) {
      state.latestError = null
    },
  },
})

export const { updateServiceLatestError, resetServiceLatestError } = serviceErrorSlice.actions
