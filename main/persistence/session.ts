import { safeStorage } from 'electron'
import { z } from 'zod'
import { log } from '#shared/log'
import { sessionSlice, type SessionState, upsertSessionState, userSessionAdded } from '#shared/slices/session'
import { store } from '#shared/store/store'
import { getRegistryConfig } from '../policy/registry-config'
import { sessionFile } from '../storage/files'

const TAG = '[AuthSessionSync]'

/** The session as it is on the disk, where only the system's encryption can open it. */
let written: string | undefined

function decryptSession(encrypted: string): SessionState | undefined {
  try {
    written = safeStorage.decryptString(Buffer.from(encrypted, 'latin1'))
    return JSON.parse(written)
  } catch (error) {
    log.error(`${TAG} Failed to decrypt session data:`, error)
    return undefined
  }
}

export function readSession(): SessionState {
  const encrypted = sessionFile().get('session', z.string())
  const session = encrypted && decryptSession(encrypted)
  if (session) {
    log.info(`${TAG} Loading encrypted auth session`)
    return session
  }
  log.info(`${TAG} ${encrypted ? 'Failed to decrypt session' : 'No encrypted session found'}, using default`)
  return sessionSlice.getInitialState()
}

/** Whoever follows the session is told of its user, who may come late when another program held the file. */
export function hydrateSession(session: SessionState): void {
  const { profile, session: osSession } = session.loginLess
  // An installation may have lost its tenant since, and with it the work without a sign-in.
  const tenantToken = getRegistryConfig().tenantToken && osSession.tenantToken
  store.dispatch(upsertSessionState({ ...session, loginLess: { profile, session: { ...osSession, tenantToken } } }))
  if (session.authUser && session.isAuthenticated) store.dispatch(userSessionAdded(session.authUser))
}

/** Holds tokens, and so is never written in the clear. */
export function persistSession(session: SessionState): void {
  const text = JSON.stringify(session)
  if (text === written) return
  if (!safeStorage.isEncryptionAvailable()) {
    log.warn(`${TAG} Encryption not available, session not persisted`)
    return
  }
  sessionFile().set({ session: safeStorage.encryptString(text).toString('latin1') })
  written = text
  log.debug(`${TAG} Persisting encrypted auth session data`)
}
