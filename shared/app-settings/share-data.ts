import type { AdminConfig } from '../slices/adminConfig'
import type { AppSettingsState } from '../slices/appSettings'
import type { RegistryConfig } from '../slices/registry'
import { isLocked } from './table'

/** Those who have a say. */
interface Deciders {
  adminConfigReducer: AdminConfig
  registryReducer: RegistryConfig
  appSettingsReducer: AppSettingsState
}

/** The administrator or the installer has switched off what the data-sharing question asks about. */
export const selectDataCollectionOff = ({ adminConfigReducer, registryReducer }: Deciders): boolean =>
  adminConfigReducer.networkMode || registryReducer.noDataMode

const isLockedOff = ({ appSettingsReducer: { ShareData } }: Deciders): boolean => isLocked(ShareData.meta) && ShareData.value !== true

/** The user's own answer. Only a clear yes counts. */
export const selectOwnShareData = ({ appSettingsReducer }: Deciders): boolean =>
  appSettingsReducer.UserAnsweredShareData.value === true && appSettingsReducer.UserShareDataSelection.value === true

/**
 * May data be shared? Many would say yes: the user, a tenant that is signed in to, an installation without sign-in, a
 * file of an earlier run. Whatever they set comes by here; a no is always good.
 */
export function decideShareData<State extends Deciders>(wished: State, before: Deciders = wished): State {
  const { ShareData } = wished.appSettingsReducer
  if (!ShareData.value || !(selectDataCollectionOff(wished) || isLockedOff(before))) return wished
  return { ...wished, appSettingsReducer: { ...wished.appSettingsReducer, ShareData: { ...ShareData, value: false } } }
}
