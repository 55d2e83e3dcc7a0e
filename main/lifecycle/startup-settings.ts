import {
  selectLaunchMinimizedSetting,
  selectLaunchOnStartupSetting,
  selectUsePreloadFlagForStartupValue,
} from '#shared/app-settings/selectors'
import { log } from '#shared/log'
import {
  selectIsEulaAccepted,
  selectIsLoginLess,
  selectLaunchAtStartup,
  selectLaunchMinimized,
  selectNetworkMode,
  selectNoDataMode,
  selectQuorraPreloadedOnImage,
  selectTenantToken,
} from '#shared/store/selectors'
import type { RootState } from '#shared/store/store'
import { store } from '#shared/store/store'
import { loginState, setLoginItem } from '../system/login-item'
import { getMainWindow, initializeWindowManager, showMainWindow } from '../windows/main-window'

interface StartupSettings {
  launchOnStartup: boolean
  launchMinimized: boolean
}

const describe = ({ launchOnStartup, launchMinimized }: StartupSettings) => `startup=${launchOnStartup}, minimized=${launchMinimized}`

/** At the very first start the session doesn't hold the installer's token yet. */
const willBeLoginLess = (state: RootState): boolean =>
  Boolean(selectTenantToken(state)) && !selectNetworkMode(state) && !selectNoDataMode(state)

/** Sign-in-less mode comes before the administrator, the administrator before the machine's image and the user. */
export function decideStartupSettings(state: RootState): StartupSettings {
  if (selectIsLoginLess(state) || willBeLoginLess(state)) {
    log.info('Startup settings: Using loginless mode (startup=true, minimized=true)')
    return { launchOnStartup: true, launchMinimized: true }
  }
  const own = {
    launchOnStartup: selectLaunchOnStartupSetting(state),
    launchMinimized: selectLaunchMinimizedSetting(state) || state.registryReducer.launchMinimized === true,
  }
  const [adminStartup, adminMinimized] = [selectLaunchAtStartup(state), selectLaunchMinimized(state)]
  if (adminStartup != null || adminMinimized != null) {
    const settings = {
      launchOnStartup: adminStartup ?? own.launchOnStartup,
      launchMinimized: adminMinimized ?? own.launchMinimized,
    }
    log.info(
      `Startup settings: Using admin config (adminStartup=${adminStartup}, adminMinimized=${adminMinimized}, effective: ${describe(settings)})`,
    )
    return settings
  }
  const [preloaded, locked] = [selectQuorraPreloadedOnImage(state), selectUsePreloadFlagForStartupValue(state)]
  log.info(`Preload check: preloaded=${preloaded}, preloadFlagForStartup=${locked}`)
  if (preloaded && locked) {
    log.info('Startup settings: Using preloaded on image mode (startup=false, minimized=false)')
    return { launchOnStartup: false, launchMinimized: false }
  }
  log.info(`Startup settings: Using application settings (${describe(own)})`)
  return own
}

function staysHidden(launchMinimized: boolean): boolean {
  const { wasOpenedAtLogin, openedHidden } = loginState()
  const atLogin = wasOpenedAtLogin || openedHidden
  log.info(`Login state: wasOpenedAtLogin=${atLogin} (loginItem.wasOpenedAtLogin=${wasOpenedAtLogin}, argvOpenedHidden=${openedHidden})`)
  // macOS doesn't tell a start by the user, who would wait in vain for the licence.
  return launchMinimized && (process.platform === 'darwin' ? selectIsEulaAccepted(store.getState()) : atLogin)
}

/** Writes the login item, and shows the main window unless this start is to stay in the tray. */
export function applyStartupSettings(): void {
  try {
    const { launchOnStartup, launchMinimized } = decideStartupSettings(store.getState())
    log.info(`Configuring login item: openAtLogin=${launchOnStartup}, startMinimized=${launchMinimized}`)
    setLoginItem({ openAtLogin: launchOnStartup, openAsHidden: launchMinimized })
    if (getMainWindow() && !staysHidden(launchMinimized)) {
      log.info('Showing main window based on startup settings')
      showMainWindow()
    } else {
      log.info('Keeping main window hidden (minimized to tray) based on startup settings')
    }
  } catch (error) {
    log.error('Failed to configure login item settings. Falling back to previous startup behavior.', error)
    initializeWindowManager(!selectLaunchMinimizedSetting(store.getState()))
  }
}
