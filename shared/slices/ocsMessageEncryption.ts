import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** A key object of the host's crypto library. Keys never leave the host: dispatch them with `stopForwarding`. */
export interface KeyHandle {
  readonly type: string
}

export interface OcsMessageEncryptionState {
  clientKeyPair: { publicKey: KeyHandle; privateKey: KeyHandle } | null
  ocsPublicKey: KeyHandle | null
  ocsCommunicationIsEncrypted: boolean
}

const initialState: OcsMessageEncryptionState = {
  clientKeyPair: null,
  ocsPublicKey: null,
  ocsCommunicationIsEncrypted: false,
}

export const ocsMessageEncryptionSlice = createSlice({
  name: 'ocsMessageEncryption',
  initialState,
  reducers: {
    setClientKeyPair(state, { payload }: PayloadAction<OcsMessageEncryptionState['clientKeyPair']>) {
      state.clientKeyPair = payload
    },
    setOcsPublicKey(state, { payload }: PayloadAction<KeyHandle | null>) {
      state.ocsPublicKey = payload
    },
    setOcsCommunicationIsEncrypted(state, { payload }: PayloadAction<boolean>) {
      state.ocsCommunicationIsEncrypted = payload
    },
    resetEncryptionState: () => initialState,
  },
})

export const { setClientKeyPair, setOcsPublicKey, setOcsCommunicationIsEncrypted, resetEncryptionState } = ocsMessageEncryptionSlice.actions
