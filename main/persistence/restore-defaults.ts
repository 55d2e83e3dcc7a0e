import { applicationSettingIds, setApplicationSetting, setApplicationSettingsBulk } from '#shared/app-settings/settings'
import { SettingChangeSource } from '#shared/constants/settings'
import { log } from '#shared/log'
import { defaultWellbeingConfig, setWellbeing } from '#shared/slices/wellbeing'
import { selectIsLoggedIn, selectIsLoginLess } from '#shared/store/selectors'
import type { RootState } from '#shared/store/store'
import { store } from '#shared/store/store'
import { msLogout } from '../meetings/ms-auth'
import { authenticationApi } from '../session/cloud-session'
import { loadApplicationSettings, toEntries } from '../storage/application-settings'
import { settingsFile } from '../storage/files'

const TAG = '[ApplicationSettingsSync]'

/** An account of the user that ends when the defaults are restored. */
interface Account {
  name: string
  isSignedIn(state: RootState): boolean
  signOut(): void | Promise<void>
}

/** One line each. */
export const ACCOUNTS: Account[] = [
  {
    name: 'Cloud',
    isSignedIn: (state) => selectIsLoggedIn(state) && !selectIsLoginLess(state),
    signOut: () => void authenticationApi.logout(),
  },
  { name: 'Calendar', isSignedIn: (state) => Boolean(state.msAuthReducer.user.email), signOut: msLogout },
]

async function end(account: Account): Promise<void> {
  try {
    log.info(`${TAG} ${account.name} is connected, disconnecting...`)
    await account.signOut()
  } catch (error) {
    log.error(`${TAG} Error disconnecting ${account.name}:`, error)
  }
}

async function restoreDefaults(): Promise<void> {
  log.info(`${TAG} Restoring application settings to defaults`)
  await Promise.all(ACCOUNTS.filter(({ isSignedIn }) => isSignedIn(store.getState())).map(end))

  settingsFile().forget(applicationSettingIds)
  // Values without a default, such as the softphones of the machine, are no choices of the user.
  const defaults = toEntries(loadApplicationSettings()).filter(({ value }) => value !== null)
  await setApplicationSettingsBulk(defaults, SettingChangeSource.User)
  // Even when the administrator has locked it, or the restoring would never end.
  await setApplicationSetting('RestoreDefaults', false)
  store.dispatch(setWellbeing(defaultWellbeingConfig()))
  log.info(`${TAG} Finished restoring application settings`)
}

let restoring: Promise<void> | undefined

/** Settings may change while the accounts are signed out, which must not start it again. */
export const handleRestoreDefaults = (): Promise<void> => (restoring ??= restoreDefaults().finally(() => (restoring = undefined)))
