import { nativeTheme } from 'electron'
import { selectSettingValue, toBoolean } from '#shared/app-settings/selectors'
import { setApplicationSetting } from '#shared/app-settings/settings'
import { log } from '#shared/log'
import { store } from '#shared/store/store'
import { getMainWindow } from './main-window'

const RELOAD_DELAY = 100

/** Keeps the application's theme in step with the system's, for as long as the process runs. */
export class ThemeManager {
  static #highContrast: boolean | undefined

  /** Whether the system uses dark colours. */
  static getCurrentTheme = (): boolean => nativeTheme.shouldUseDarkColors

  static initialize(): void {
    if (this.#highContrast !== undefined) {
      log.warn('[ThemeManager] Already initialized')
      return
    }
    log.info('[ThemeManager] Initializing theme management')
    this.#highContrast = nativeTheme.inForcedColorsMode
    nativeTheme.on('updated', () => this.#onThemeChange())
    log.info('[ThemeManager] Theme management initialized')
  }

  static #onThemeChange(): void {
    const { shouldUseDarkColors: dark, inForcedColorsMode: highContrast } = nativeTheme
    log.info(
      `[ThemeManager] Native theme updated: Dark mode: ${dark} Forced colors: ${highContrast} Inverted colors: ${nativeTheme.shouldUseInvertedColorScheme}`,
    )
    if (highContrast !== this.#highContrast) {
      log.info(`[ThemeManager] High contrast changed: ${this.#highContrast} -> ${highContrast}`)
      log.info('[ThemeManager] Triggering renderer reload: theme high contrast transition')
      setTimeout(() => getMainWindow()?.webContents.reload(), RELOAD_DELAY)
      this.#highContrast = highContrast
    }
    if (toBoolean(selectSettingValue(store.getState(), 'FollowSystemTheme') ?? true)) {
      log.info(`[ThemeManager] Following system theme, updating app theme to: ${dark ? 'dark' : 'light'}`)
      void setApplicationSetting('DarkMode', dark)
    } else {
      log.info("[ThemeManager] Not following system theme, preserving user's theme preference")
    }
  }
}
