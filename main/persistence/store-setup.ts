import { store } from '#shared/store/store'
import { initializeRegistryConfig } from '../policy/registry-config'
import { PERSISTED_SLICES } from './persisted-slices'
import { hydrateStore, startPersistence } from './persistence-manager'

/** Brings the state back as the last run left it, and keeps it from here on. */
export async function StoreSetup(): Promise<void> {
  await initializeRegistryConfig()
  await hydrateStore(PERSISTED_SLICES)
  startPersistence(store, PERSISTED_SLICES)
}
