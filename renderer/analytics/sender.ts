import type { Middleware } from '@reduxjs/toolkit'
import { selectSettingValue } from '#shared/app-settings/selectors'
import { log } from '#shared/log'
import { selectApplicationId, selectAuthUser, selectIsEulaAccepted, selectUserSubject } from '#shared/store/selectors'
import type { RootState } from '#shared/store/store'
import { send } from '../ocs/requests'
import type { AnalyticsEventAction, EventParams } from './events'

/** The page's local storage, which keeps the random ids of the user and the computer for the next start. */
export interface IdentityStorage {
  getItem(key: string): string | null
  setItem(key: string, value: string): void
}

const isEvent = (action: unknown): action is AnalyticsEventAction => (action as { type?: unknown }).type === 'ANALYTICS_EVENT'

/** Hands the events of both halves to the device service, while the user agrees to share data. */
export function createAnalyticsMiddleware(storage: IdentityStorage): Middleware<object, RootState> {
  let lastSent = Date.now()

  function identity(key: string): string {
    const stored = storage.getItem(key)
    if (stored) return stored
    const made = crypto.randomUUID()
    storage.setItem(key, made)
    return made
  }

  function sendEvent(name: string, params: EventParams, origin: string, state: RootState): void {
    // After a sign-out the cloud's id of the computer is still stored, but guests must not send it: it belongs to the organisation.
    const client_id = (selectAuthUser(state) && selectApplicationId(state)) || identity('analytics_client_id')
    const user_id = selectUserSubject(state) || identity('analytics_user_id')
    const now = Date.now()
    const common = { client_id, user_id, timestamp_micros: now * 1000, engagement_time_msec: now - lastSent }
    lastSent = now
    log.info('[analyticsMiddleware] sending to OCS:', name, params)
    send({
      type: 'GAnalyticsSent',
      requestId: client_id,
      name: 'ganalytics',
      parameters: { client_id, user_id, events: [{ name, params: { ...common, origin, ...params } }] },
    })
  }

  return ({ getState }) =>
    (next) =>
    (action) => {
      const result = next(action)
      if (!isEvent(action)) return result
      const state = getState()
      // Nothing is sent before the licence is accepted, even if the organisation has switched data sharing on.
      if (selectSettingValue(state, 'ShareData') !== true || !selectIsEulaAccepted(state)) {
        log.info('[analyticsMiddleware] skipping processing of analytics event - user opted out of ShareData')
        return result
      }
      const { name, params } = action.payload
      if (!name) {
        log.warn('[analyticsMiddleware] missing event name, skipping', action)
        return result
      }
      try {
        sendEvent(name, params, action.meta.origin, state)
      } catch (error) {
        log.error('[analyticsMiddleware] failed to send to OCS:', error)
      }
      return result
    }
}
