import { setTimeout as wait } from 'node:timers/promises'
import { translate } from '#shared/i18n/i18n'
import { log as mainLog } from '#shared/log'
import { postNotification } from '#shared/notifications/toasts'
import { tokenRefreshStatusChanged } from '#shared/slices/session'
import { selectAuthRefreshToken, selectAuthTokenExpiresAt, selectAuthUser } from '#shared/store/selectors'
import { store } from '#shared/store/store'
import { refreshAccessToken } from './tokens'

const log = mainLog.scope('SESSION')
const FIRST_DELAY_MS = 2000
const MAX_DELAY_MS = 60_000
const MAX_TRIES = 20

const { dispatch, getState } = store

async function refreshTokens(): Promise<void> {
  for (let tries = 1; ; tries++) {
    const refreshToken = selectAuthRefreshToken(getState())
    if (!refreshToken) {
      log.warn('No refresh token available')
      return
    }
    const result = await refreshAccessToken(refreshToken)
    if (!result) return
    if (result.error === undefined) {
      log.info('Token refresh successful')
      dispatch(tokenRefreshStatusChanged('success'))
      return
    }
    log.error(`Token refresh ${tries}/${MAX_TRIES} failed:`, result.error)
    if (tries === MAX_TRIES) {
      dispatch(tokenRefreshStatusChanged('failure'))
      postNotification(translate('NOTIFICATIONS.REFRESH_TOKEN_FAILED'), 'error')
      return
    }
    dispatch(tokenRefreshStatusChanged('retry'))
    const delay = Math.min(FIRST_DELAY_MS * 2 ** (tries - 1), MAX_DELAY_MS)
    log.info(`Trying again in ${delay} ms`)
    await wait(delay)
  }
}

let refreshing: Promise<void> | undefined

function isExpired(): boolean {
  const expiresAt = selectAuthTokenExpiresAt(getState())
  return !expiresAt || Date.now() >= expiresAt
}

/** A token for the maker's cloud, unless nobody is signed in. Callers that come while it is refreshed wait together. */
export async function getCloudAccessToken(force = false): Promise<string | undefined> {
  if (force || isExpired()) await (refreshing ??= refreshTokens().finally(() => (refreshing = undefined)))
  return selectAuthUser(getState())?.authTokens.authAccessToken
}
