import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** The administrator's policy. */
export interface AdminConfig {
  /** The cloud is switched off. */
  networkMode: boolean
  /** The licence agreement is accepted for all users. */
  eulaAcceptedByAdmin: boolean
  communicationEncrypted: boolean
  deviceSettingsEnabled: boolean
  /** Absent: the user decides. */
  launchAtStartup?: boolean
  launchMinimized?: boolean
}

export const defaultAdminConfig = (): AdminConfig => ({
  networkMode: false,
  eulaAcceptedByAdmin: false,
  communicationEncrypted: true,
  deviceSettingsEnabled: true,
})

export const adminConfigSlice = createSlice({
  name: 'adminConfig',
  initialState: defaultAdminConfig,
  reducers: {
    hydrateAdminConfig: (_state, { payload }: PayloadAction<AdminConfig>) => payload,
  },
})

export const { hydrateAdminConfig } = adminConfigSlice.actions
