import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** How to sign in to a cloud environment. */
export interface CloudSettings {
  authAudience: string
  authDomain: string
  authClientId: string
  authRedirectUri: string
}

export interface CloudEnvironmentState {
  /** The environment's name; empty until it is known. */
  environment: string
  cloudSettings: CloudSettings
}

/** A cloud environment as the device service's files describe it. */
export interface EnvironmentConfig {
  name: string
  environmentPath: string
  appSettingsPath: string
  settings: Record<string, string>
  /** The script that switches the device service to an environment, by the environment's name. */
  scripts: Record<string, string>
}

const DEFAULT_REDIRECT_URI = 'http://127.0.0.1/callback'

export const getCloudSettings = ({ name, settings }: Pick<EnvironmentConfig, 'name' | 'settings'>): CloudEnvironmentState => ({
  environment: name,
  cloudSettings: {
    authAudience: settings.AuthAudience ?? '',
    authDomain: settings.AuthDomain ?? '',
    authClientId: settings.AuthClientId ?? '',
    // The environment files spell this one name with a small first letter.
    authRedirectUri: settings.authRedirectUri || DEFAULT_REDIRECT_URI,
  },
})

export const cloudEnvironmentSlice = createSlice({
  name: 'cloudEnvironment',
  initialState: (): CloudEnvironmentState => getCloudSettings({ name: '', settings: {} }),
  reducers: {
    setCloudEnvironment: (_state, { payload }: PayloadAction<EnvironmentConfig>) => getCloudSettings(payload),
  },
})

export const { setCloudEnvironment } = cloudEnvironmentSlice.actions
