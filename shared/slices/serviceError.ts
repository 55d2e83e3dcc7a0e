import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { Incoming } from '../ocs/incoming'

/** An error as the device service reports it. */
export type OcsErrorRecord = Incoming<'Error'>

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
