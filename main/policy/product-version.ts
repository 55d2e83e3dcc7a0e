import { app } from 'electron'
import { getRegistryConfig } from './registry-config'

/** The version that was installed, which an installer may number differently from the application. */
export const getProductVersion = (): string => getRegistryConfig().quorraVersion || app.getVersion()
