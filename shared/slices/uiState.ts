import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** What the host needs to know of the page, above all to colour the window's title bar. */
export interface UiState {
  /** How many modal dialogs are open. */
  modalCount: number
  forcedColorsActive: boolean
  highContrastActive: boolean
  overlayDim: boolean
  isWelcomePage: boolean
}

const initialState: UiState = {
  modalCount: 0,
  forcedColorsActive: false,
  highContrastActive: false,
  overlayDim: false,
  isWelcomePage: false,
}

export const uiSlice = createSlice({
  name: 'uiState',
  initialState,
  reducers: {
    setModalOpen(state, { payload }: PayloadAction<boolean>) {
      state.modalCount = payload ? 1 : 0
    },
    incrementModal(state) {
      state.modalCount += 1
    },
    decrementModal(state) {
      state.modalCount = Math.max(0, state.modalCount - 1)
    },
    setForcedColorsActive(state, { payload }: PayloadAction<boolean>) {
      state.forcedColorsActive = payload
    },
    setHighContrastActive(state, { payload }: PayloadAction<boolean>) {
      state.highContrastActive = payload
    },
    setOverlayDim(state, { payload }: PayloadAction<boolean>) {
      state.overlayDim = payload
    },
    setWelcomePage(state, { payload }: PayloadAction<boolean>) {
      state.isWelcomePage = payload
    },
  },
})

export const { setModalOpen, incrementModal, decrementModal, setForcedColorsActive, setHighContrastActive, setOverlayDim, setWelcomePage } =
  uiSlice.actions
