import type { KeyObject } from 'node:crypto'
import { APP_PID } from '#shared/constants/updates'
import { log } from '#shared/log'
import { type Incoming, INCOMING_TYPES, type Outgoing } from '#shared/ocs/messages'
import type { Request } from '#shared/ocs/versioned'
import { setClientKeyPair, setOcsCommunicationIsEncrypted, setOcsPublicKey } from '#shared/slices/ocsMessageEncryption'
import { setOcsRegistered } from '#shared/slices/serviceStatus'
import { stopForwarding } from '#shared/store/mirroring'
import { selectCommunicationEncrypted } from '#shared/store/selectors'
import type { AppStore, RootState } from '#shared/store/store'
import { cryptoHelpers } from './crypto'
import type { Context } from './handlers/context'

const { rsa } = cryptoHelpers
const CLIENT_NAME = 'Quorra Desktop UI'

export interface KeyPair {
  publicKey: KeyObject
  privateKey: KeyObject
}

interface Encryption {
  clientKeyPair: KeyPair | null
  ocsPublicKey: KeyObject | null
  ocsCommunicationIsEncrypted: boolean
}

/** Only the host holds the keys themselves; its state is typed for both halves. */
export const selectEncryption = (state: RootState): Encryption => state.ocsMessageEncryptionReducer as Encryption

/** Asks for encryption, unless the administrator is against it. */
export function buildRegistration(store: AppStore, keyPair: KeyPair): Request<Outgoing<'RegisterClient'>> {
  const useEncryption = selectCommunicationEncrypted(store.getState())
  const registration = {
    type: 'RegisterClient' as const,
    name: CLIENT_NAME,
    useEncryption,
    subscriptions: [...INCOMING_TYPES],
  }
  if (!useEncryption) return registration
  store.dispatch(stopForwarding(setClientKeyPair(keyPair)))
  return { ...registration, publicKey: rsa.keyObjectToBase64(keyPair.publicKey) }
}

/** From here on every message may be sent, and all are encrypted if the service agreed. */
export function completeRegistration(message: Incoming<'ClientRegistered'>, { store, send, firmwareRuns }: Context): void {
  const { serviceProductName, serviceVersion, useEncryption, publicKey } = message
  log.info(
    `[OCSWrapper] Client registered with OCS. Service: ${serviceProductName} v${serviceVersion}, ` +
      `using encrypted comms ${useEncryption}`,
  )
  if (useEncryption) store.dispatch(stopForwarding(setOcsPublicKey(rsa.base64ToPublicKeyObject(publicKey ?? ''))))
  store.dispatch(setOcsCommunicationIsEncrypted(useEncryption))
  store.dispatch(setOcsRegistered(true))
  firmwareRuns.cancelForgotten()
  log.info('[OCSWrapper] Request latest available Quorra version from OCS.')
  send({ type: 'GetAvailableSoftwareUpdate', component: APP_PID })
}
