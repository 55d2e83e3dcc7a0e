import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import { clearSettings } from './devices'

/** What the user entered on the wizard's device-information step. */
export interface FtcDeviceInfo {
  country?: string
  deviceName?: string
  /** A weak password is allowed. */
  useWeak?: boolean
}

export interface FtcState {
  deviceInfo: Record<string, FtcDeviceInfo>
  /** Devices with an imported configuration that they use only after a restart. */
  postponedRestarts: Record<string, boolean>
}

export const ftcSlice = createSlice({
  name: 'ftc',
  initialState: { deviceInfo: {}, postponedRestarts: {} } as FtcState,
  reducers: {
    saveFtcDeviceInfo(state, { payload }: PayloadAction<FtcDeviceInfo & { deviceId: string }>) {
      const { deviceId, ...info } = payload
      state.deviceInfo[deviceId] = info
    },
    clearFtcDeviceInfo(state, { payload }: PayloadAction<{ deviceId: string }>) {
      delete state.deviceInfo[payload.deviceId]
    },
    postponeRestart(state, { payload }: PayloadAction<{ deviceId: string }>) {
      state.postponedRestarts[payload.deviceId] = true
    },
  },
  extraReducers: (builder) =>
    // Forgets the postponed restart when the device disconnects, as it does to restart. Its settings are cleared then.
    void builder.addCase(clearSettings, (state, { payload }) => void delete state.postponedRestarts[payload.deviceId]),
})

export const { saveFtcDeviceInfo, clearFtcDeviceInfo, postponeRestart } = ftcSlice.actions
