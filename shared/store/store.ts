import { addListener, configureStore, createDynamicMiddleware, createListenerMiddleware } from '@reduxjs/toolkit'
import { rootReducer, type RootState } from './root-reducer'

const listeners = createListenerMiddleware()

/** What only one half has on its dispatch path: the page its analytics, each half its way to the other. */
const halfMiddleware = createDynamicMiddleware()

/** This half's copy of the application's state. Every action that isn't marked local is applied in the other half too. */
export const store = configureStore({
  reducer: rootReducer,
  middleware: (getDefaultMiddleware) =>
    getDefaultMiddleware({
      serializableCheck: {
        ignoredPaths: ['ocsMessageEncryptionReducer.clientKeyPair', 'ocsMessageEncryptionReducer.ocsPublicKey'],
        ignoredActions: ['ocsMessageEncryption/setClientKeyPair', 'ocsMessageEncryption/setOcsPublicKey'],
      },
    }).prepend(listeners.middleware, halfMiddleware.middleware),
})

export type { RootState }
export type AppStore = typeof store
export type AppDispatch = AppStore['dispatch']

/** Dispatching what this returns registers a listener and answers the function that removes it. */
export const addAppListener = addListener.withTypes<RootState, AppDispatch>()

/** Adds to this half's dispatch path, behind the listeners. */
export const addStoreMiddleware = halfMiddleware.addMiddleware
