import { selectLaunchAtStartup, selectLaunchMinimized, selectQuorraPreloadedOnImage, selectWorksWithoutSignIn } from '../store/selectors'
import type { RootState } from '../store/store'
import { selectLaunchMinimizedSetting, selectLaunchOnStartupSetting, selectUsePreloadFlagForStartupValue } from './selectors'

export interface StartupSettings {
  decidedBy: 'tenant' | 'administrator' | 'image' | 'user'
  launchOnStartup: boolean
  launchMinimized: boolean
  /** The user's own choice counts for nothing. */
  isLaunchManaged: boolean
  isMinimizedManaged: boolean
}

/** Sign-in-less mode comes before the administrator, the administrator before the machine's image and the user. */
export function decideStartupSettings(state: RootState): StartupSettings {
  if (selectWorksWithoutSignIn(state)) {
    return { decidedBy: 'tenant', launchOnStartup: true, launchMinimized: true, isLaunchManaged: true, isMinimizedManaged: true }
  }
  const [adminLaunch, adminMinimized] = [selectLaunchAtStartup(state) ?? undefined, selectLaunchMinimized(state) ?? undefined]
  const isAdministrated = adminLaunch !== undefined || adminMinimized !== undefined
  if (!isAdministrated && selectQuorraPreloadedOnImage(state) && selectUsePreloadFlagForStartupValue(state)) {
    // Only until the user has chosen.
    return { decidedBy: 'image', launchOnStartup: false, launchMinimized: false, isLaunchManaged: false, isMinimizedManaged: false }
  }
  const installer = state.registryReducer.launchMinimized || undefined
  return {
    decidedBy: isAdministrated ? 'administrator' : 'user',
    launchOnStartup: adminLaunch ?? selectLaunchOnStartupSetting(state),
    launchMinimized: adminMinimized ?? installer ?? selectLaunchMinimizedSetting(state),
    isLaunchManaged: adminLaunch !== undefined,
    isMinimizedManaged: (adminMinimized ?? installer) !== undefined,
  }
}
