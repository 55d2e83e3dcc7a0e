import type { AccountInfo, AuthError } from '@azure/msal-node'
import { APP_URL_SCHEME } from '#shared/constants/links'
import { log } from '#shared/log'
import { clearAuth, updateAuth } from '#shared/slices/msAuth'
import { selectNetworkMode } from '#shared/store/selectors'
import { store } from '#shared/store/store'
import { closeSignInWindow, openAuthWindow } from '../session/auth-window'
import { getMsClient, removeMsAccounts } from './ms-client'
import { hasTokenCache } from './token-cache'

const REDIRECT_URI = `${APP_URL_SCHEME}://ms-auth`
const SCOPES = ['user.read', 'calendars.read']

/** Both halves see whose calendar is connected, but no token. */
function updateMsAuthState({ name, username }: AccountInfo, expiresOn?: Date | null): void {
  log.info('MSAuth: Connected the calendar of', username)
  store.dispatch(updateAuth({ expiresOn: expiresOn?.toISOString() ?? '', user: { username: name, email: username } }))
}

/** What proves to the identity platform that the answer to the open sign-in is ours. */
let codeVerifier: string | undefined

/** Opens the sign-in window of the calendar. */
export async function startMsLogin(): Promise<void> {
  if (selectNetworkMode(store.getState())) {
    log.warn('MSAuth: Network mode enabled, the calendar can not be connected.')
    return
  }
  const { application, generatePkceCodes } = await getMsClient()
  const { verifier, challenge } = await generatePkceCodes()
  const url = await application.getAuthCodeUrl({
    scopes: SCOPES,
    redirectUri: REDIRECT_URI,
    codeChallenge: challenge,
    codeChallengeMethod: 'S256',
    prompt: 'select_account',
  })
  codeVerifier = verifier
  log.info('MSAuth: Opening authorization URL in browser...')
  await openAuthWindow(url, {
    onWillRedirect(target) {
      if (!target.startsWith(REDIRECT_URI)) return false
      void handleMsAuthResponse(new URL(target))
      return true
    },
    onClosed() {
      if (codeVerifier === verifier) codeVerifier = undefined
    },
  })
}

/** Any web page can open our address: only an answer that a sign-in waits for counts. */
export async function handleMsAuthResponse({ searchParams }: URL): Promise<void> {
  const code = searchParams.get('code')
  const verifier = codeVerifier
  if (!code || !verifier) {
    log.warn(code ? 'MSAuth: Ignoring an answer that no sign-in waits for.' : 'MSAuth: No authorization code found in the response URL.')
    return
  }
  codeVerifier = undefined
  closeSignInWindow()
  try {
    const { application } = await getMsClient()
    const { account, expiresOn } = await application.acquireTokenByCode({
      code,
      scopes: SCOPES,
      redirectUri: REDIRECT_URI,
      codeVerifier: verifier,
      clientInfo: searchParams.get('client_info') ?? undefined,
    })
    if (!account) throw new Error('The answer names no account')
    // Tokens are asked for the first account, which must be the one that is shown.
    const cache = application.getTokenCache()
    const others = (await cache.getAllAccounts()).filter((other) => other.homeAccountId !== account.homeAccountId)
    for (const other of others) await cache.removeAccount(other)
    updateMsAuthState(account, expiresOn)
  } catch (error) {
    log.error('MSAuth: Error acquiring token by code:', error)
  }
}

/** The library renews the token when it has to. */
async function acquireTokenSilent(account: AccountInfo) {
  const { application } = await getMsClient()
  return application.acquireTokenSilent({ account, scopes: SCOPES })
}

async function getAccount(): Promise<AccountInfo | undefined> {
  const { application } = await getMsClient()
  const [account] = await application.getTokenCache().getAllAccounts()
  return account
}

/** For every request to the calendar. */
export async function getAccessToken(): Promise<string> {
  const account = await getAccount()
  if (!account) throw new Error('MSAuth: No user account found. Please login.')
  return (await acquireTokenSilent(account)).accessToken
}

/** They say nothing about the account. A captive portal answers with a page, which can't be parsed. */
const OUTAGES = ['network_error', 'token_parsing_error', 'temporarily_unavailable', 'server_error']

export const isOutage = (error: unknown): boolean => OUTAGES.includes((error as Partial<AuthError>).errorCode ?? '')

/** Connects the calendar as it was when the application ended. */
export async function restoreMsAccount(): Promise<void> {
  const account = hasTokenCache() ? await getAccount() : undefined
  if (!account) {
    log.info('MSAuth: No cached accounts found.')
    return
  }
  try {
    const { expiresOn } = await acquireTokenSilent(account)
    updateMsAuthState(account, expiresOn)
  } catch (error) {
    log.error('MSAuth: Error acquiring token silently for cached user:', error)
    if (isOutage(error)) updateMsAuthState(account)
    else await msLogout()
  }
}

/** The account is forgotten here; the identity platform isn't told. */
export async function msLogout(): Promise<void> {
  log.info('MSAuth: Initiating logout...')
  await removeMsAccounts()
  store.dispatch(clearAuth())
  log.info('MSAuth: Logout process complete.')
}
