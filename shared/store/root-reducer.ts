import { combineReducers } from '@reduxjs/toolkit'
import { decideShareData } from '../app-settings/share-data'
import { adminConfigSlice } from '../slices/adminConfig'
import { adminPasswordSlice } from '../slices/adminPassword'
import { appSettingsSlice } from '../slices/appSettings'
import { cloudEnvironmentSlice } from '../slices/cloudEnvironment'
import { devicesSlice } from '../slices/devices'
import { dfuExecutionSlice } from '../slices/dfuExecution'
import { ftcSlice } from '../slices/ftc'
import { logCollectionSlice } from '../slices/logCollection'
import { meetingsSlice } from '../slices/meetings'
import { msAuthSlice } from '../slices/msAuth'
import { notificationsSlice } from '../slices/notifications'
import { ocsMessageEncryptionSlice } from '../slices/ocsMessageEncryption'
import { registrySlice } from '../slices/registry'
import { serviceErrorSlice } from '../slices/serviceError'
import { serviceStatusSlice } from '../slices/serviceStatus'
import { sessionSlice } from '../slices/session'
import { tenantInvitationSlice } from '../slices/tenantInvitation'
import { uiSlice } from '../slices/uiState'
import { wellbeingSlice } from '../slices/wellbeing'

const reduceSlices = combineReducers({
  adminConfigReducer: adminConfigSlice.reducer,
  registryReducer: registrySlice.reducer,
  devicesReducer: devicesSlice.reducer,
  wellbeingReducer: wellbeingSlice.reducer,
  appSettingsReducer: appSettingsSlice.reducer,
  cloudEnvironmentReducer: cloudEnvironmentSlice.reducer,
  msAuthReducer: msAuthSlice.reducer,
  sessionReducer: sessionSlice.reducer,
  meetingsReducer: meetingsSlice.reducer,
  serviceStatusReducer: serviceStatusSlice.reducer,
  serviceErrorReducer: serviceErrorSlice.reducer,
  adminPasswordReducer: adminPasswordSlice.reducer,
  uiReducer: uiSlice.reducer,
  dfuExecutionReducer: dfuExecutionSlice.reducer,
  notificationsSliceReducer: notificationsSlice.reducer,
  tenantInvitationReducer: tenantInvitationSlice.reducer,
  ocsMessageEncryptionReducer: ocsMessageEncryptionSlice.reducer,
  ftcReducer: ftcSlice.reducer,
  logCollectionReducer: logCollectionSlice.reducer,
})

export type RootState = ReturnType<typeof reduceSlices>

/** Decides about data sharing after the slices, as it depends on several of them and no slice knows the others. */
export const rootReducer: typeof reduceSlices = (state, action) => decideShareData(reduceSlices(state, action), state as RootState)
