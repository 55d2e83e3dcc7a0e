import { setTimeout as wait } from 'node:timers/promises'
import { applicationSettingIds, setApplicationSetting, setApplicationSettingsBulk } from '#shared/app-settings/settings'
import { SettingChangeSource } from '#shared/constants/settings'
import { log } from '#shared/log'
import { defaultWellbeingConfig, setWellbeing } from '#shared/slices/wellbeing'
import { selectIsCloudUser } from '#shared/store/selectors'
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
  signOut(): Promise<void>
}

/** One line each. The first takes the others along, if it can be ended at all. */
export const ACCOUNTS: Account[] = [
  {
    name: 'Cloud',
    isSignedIn: selectIsCloudUser,
    signOut: authenticationApi.logout,
  },
  { name: 'Calendar', isSignedIn: (state) => Boolean(state.msAuthReducer.user.email), signOut: msLogout },
]

async function endAccounts(): Promise<void> {
  for (const { name, isSignedIn, signOut } of ACCOUNTS) {
    if (!isSignedIn(store.getState())) continue
    log.info(`${TAG} ${name} is connected, disconnecting...`)
    await signOut().catch((error: unknown) => log.error(`${TAG} Error disconnecting ${name}:`, error))
  }
}

/** A cloud may be slow to say goodbye. */
const PATIENCE_MS = 10_000

async function restoreDefaults(): Promise<void> {
  log.info(`${TAG} Restoring application settings to defaults`)
  // What an organisation has locked is the user's again once they have left it.
  await Promise.race([endAccounts(), wait(PATIENCE_MS, undefined, { ref: false })])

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
