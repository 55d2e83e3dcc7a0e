import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** What the user entered on the wizard's device-information step. */
export interface FtcDeviceInfo {
  country?: string
  deviceName?: string
  /** A weak password is allowed. */
  useWeak?: boolean
}

export interface FtcState {
  deviceInfo: Record<string, FtcDeviceInfo>
}

export const ftcSlice = createSlice({
  name: 'ftc',
  initialState: { deviceInfo: {} } as FtcState,
  reducers: {
    saveFtcDeviceInfo(state, { payload }: PayloadAction<FtcDeviceInfo & { deviceId: string }>) {
      const { deviceId, ...info } = payload
      state.deviceInfo[deviceId] = info
    },
    clearFtcDeviceInfo(state, { payload }: PayloadAction<{ deviceId: string }>) {
      delete state.deviceInfo[payload.deviceId]
    },
  },
})

export const { saveFtcDeviceInfo, clearFtcDeviceInfo } = ftcSlice.actions
