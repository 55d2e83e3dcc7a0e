import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** What the installer wrote down. */
export interface RegistryConfig {
  eulaAcceptedByAdmin: boolean
  /** The version of the maker's call-control program. */
  tandrelAppVersion?: string
  /** The application came with the machine's system image. */
  quorraPreloadedOnImage: boolean
  quorraVersion?: string
  /** Installed without data sharing. */
  noDataMode: boolean
  /** The token of a tenant, which replaces the sign-in. */
  tenantToken?: string
  launchMinimized: boolean
  email?: string
  fullname?: string
}

export const defaultRegistryConfig = (): RegistryConfig => ({
  eulaAcceptedByAdmin: false,
  quorraPreloadedOnImage: false,
  noDataMode: false,
  launchMinimized: false,
})

export const registrySlice = createSlice({
  name: 'registry',
  initialState: defaultRegistryConfig,
  reducers: {
    hydrateRegistryConfig: (_state, { payload }: PayloadAction<RegistryConfig>) => payload,
  },
})

export const { hydrateRegistryConfig } = registrySlice.actions
