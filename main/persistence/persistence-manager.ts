import { log } from '#shared/log'
import type { AppStore, RootState } from '#shared/store/store'

const TAG = '[PersistenceManager]'

/** A part of the state that is loaded at start and, with `persist`, written back whenever it changes. */
export interface PersistenceConfig<Value = unknown> {
  id: string
  /** Brings what is stored into the state. */
  load(): unknown
  selector?(state: RootState): Value
  persist?(value: Value): unknown
}

/** One after the other, since what the installer decided must be known before the user's settings arrive. */
export async function hydrateStore(configs: readonly PersistenceConfig[]): Promise<void> {
  let loaded = 0
  for (const { id, load } of configs) {
    try {
      await load()
      loaded += 1
    } catch (error) {
      log.error(`${TAG} Failed to hydrate ${id}:`, error)
    }
  }
  log.info(`${TAG} Store hydration complete: ${loaded}/${configs.length} successful`)
}

export function startPersistence(store: AppStore, configs: readonly PersistenceConfig[]): void {
  const persisted = new Map<string, unknown>()
  const persist = async (config: PersistenceConfig, value: unknown) => {
    try {
      await config.persist?.(value)
    } catch (error) {
      log.error(`${TAG} Failed to persist ${config.id}:`, error)
    }
  }
  store.subscribe(() => {
    const state = store.getState()
    for (const config of configs) {
      const value = config.selector?.(state)
      if (persisted.get(config.id) === value) continue
      persisted.set(config.id, value)
      void persist(config, value)
    }
  })
  log.info(`${TAG} Started persistence listeners`)
}
