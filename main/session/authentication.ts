import { createHash, randomBytes, randomUUID } from 'node:crypto'
import { log as mainLog } from '#shared/log'
import { clearAuth } from '#shared/slices/msAuth'
import { userSessionRemoved } from '#shared/slices/session'
import { store } from '#shared/store/store'
import { openAuthWindow } from './auth-window'
import { cloudUrl, withoutQuery } from './cloud-url'
import { cloudSettings, exchangeAuthorizationCode } from './token-requests'

const log = mainLog.scope('SESSION')

/** The provider gives the tokens only to whoever knows the verifier behind the challenge. */
function generateCodeChallengeAndVerifier() {
  const codeVerifier = randomBytes(32).toString('base64url')
  return { codeVerifier, codeChallenge: createHash('sha256').update(codeVerifier).digest('base64url') }
}

function getAuthUrl(state: string, codeChallenge: string): string {
  const { authAudience, authDomain, authClientId, authRedirectUri } = cloudSettings()
  const query = Object.entries({
    audience: authAudience,
    scope: 'openid profile email offline_access',
    response_type: 'code',
    client_id: authClientId,
    redirect_uri: authRedirectUri,
    state,
    code_challenge: codeChallenge,
    code_challenge_method: 'S256',
  })
  return encodeURI(cloudUrl(authDomain, `/authorize?${query.map((pair) => pair.join('=')).join('&')}`))
}

/** Opens the sign-in window. The session begins when the user comes back from there. */
export async function login(): Promise<void> {
  const state = randomUUID()
  const { codeVerifier, codeChallenge } = generateCodeChallengeAndVerifier()
  const { authRedirectUri } = cloudSettings()

  const handleAnswer = (answer: URLSearchParams) => {
    const code = answer.get('code')
    if (!code) log.error('Authentication error:', answer.get('error'))
    else if (answer.get('state') !== state) log.error('State mismatch.')
    else void exchangeAuthorizationCode(code, codeVerifier)
  }

  const url = getAuthUrl(state, codeChallenge)
  log.info('Starting authentication flow, opening auth URL:', withoutQuery(url))
  await openAuthWindow(url, {
    onWillRedirect(target) {
      if (!target.startsWith(authRedirectUri)) return false
      handleAnswer(new URL(target).searchParams)
      return true
    },
  })
}

/** Also empties what is shown of the calendar's account, which itself stays. */
export function clearSession(): void {
  store.dispatch(userSessionRemoved())
  store.dispatch(clearAuth())
}

/** Ends the session at the provider. Whether it did is the answer. */
async function openLogoutPage(): Promise<boolean> {
  try {
    const url = cloudUrl(cloudSettings().authDomain, '/v2/logout')
    log.info('Logging out, opening logout URL:', url)
    const window = await openAuthWindow(url, { show: false })
    window.destroy()
    return true
  } catch (error) {
    log.warn('Could not logout properly:', error)
    return false
  }
}

/** Keeps the session when the provider can't be told. */
export async function logout(): Promise<void> {
  if (!(await openLogoutPage())) return
  clearSession()
  log.info('Logout completed')
}

/** For a session that is of no use any more, whether or not the provider can be told. */
export async function endSession(): Promise<void> {
  clearSession()
  await openLogoutPage()
}
