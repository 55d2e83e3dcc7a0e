import { selectSettingValue } from '#shared/app-settings/selectors'
import { store } from '#shared/store/store'

const LONGEST_WAIT_MS = 2000

/**
 * Waits for the stored settings, which the host brings a moment after the page has started. Before that nobody can tell
 * who has accepted the licence.
 */
export function storedSettings(): Promise<void> {
  const areThere = () => selectSettingValue(store.getState(), 'EulaAccepted') !== undefined
  return new Promise((resolve) => {
    if (areThere()) return resolve()
    const goOn = () => {
      clearTimeout(timer)
      unsubscribe()
      resolve()
    }
    const unsubscribe = store.subscribe(() => areThere() && goOn())
    const timer = setTimeout(goOn, LONGEST_WAIT_MS)
  })
}
