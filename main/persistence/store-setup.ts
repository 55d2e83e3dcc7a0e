import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { store } from '#shared/store/store'
import { initializeRegistryConfig } from '../policy/registry-config'
import { getAppDataFolder } from '../system/folders'
import { FOUND_SLICES, STORED_SLICES } from './persisted-slices'
import { hydrateStore, startPersistence } from './persistence-manager'

/** Brings the state back as the last run left it, and keeps it from here on. */
export async function StoreSetup(): Promise<void> {
  await initializeRegistryConfig()
  await hydrateStore([...FOUND_SLICES, ...STORED_SLICES])
  startPersistence(store, STORED_SLICES)
  const earlierStorage = join(getAppDataFolder(), 'migrated_od_local_storage')
  if (existsSync(earlierStorage)) {
    const { configMigration } = await import('./migration/config-migration')
    await configMigration(earlierStorage)
  }
}
