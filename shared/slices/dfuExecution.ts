import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { DfuStatusRecord } from './devices'

export interface DfuExecutionState {
  /** "test-mode" while updates are simulated, otherwise empty. */
  testMode: string
  isExecutingDfu: boolean
  /** The devices' real cloud statuses, kept while test statuses are shown. */
  dfuStatuses: Record<string, DfuStatusRecord>
  /** How a simulated update ends. */
  dfuCompleteStatus: string
}

const initialState: DfuExecutionState = {
  testMode: '',
  isExecutingDfu: false,
  dfuStatuses: {},
  dfuCompleteStatus: 'Succeeded',
}

export const dfuExecutionSlice = createSlice({
  name: 'dfuExecution',
  initialState,
  reducers: {
    setDfuTestMode(state, { payload }: PayloadAction<string>) {
      state.testMode = payload
    },
    setIsExecutingDfu(state, { payload }: PayloadAction<boolean>) {
      state.isExecutingDfu = payload
    },
    setDfuStatuses(state, { payload }: PayloadAction<{ deviceId: string; status: DfuStatusRecord }>) {
      state.dfuStatuses[payload.deviceId] = payload.status
    },
    setDfuCompleteStatus(state, { payload }: PayloadAction<string>) {
      state.dfuCompleteStatus = payload
    },
  },
})

export const { setDfuTestMode, setIsExecutingDfu, setDfuStatuses, setDfuCompleteStatus } = dfuExecutionSlice.actions
