import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import { WELLBEING_DEFAULTS } from '../constants/wellbeing'

export interface WellbeingReminderConfig {
  /** Hours of the day. */
  from: number
  to: number
  /** The reminder is on. */
  widget: boolean
  /** Minutes between two reminders. */
  frequency: number
  /** Weekdays, 0 for Sunday. */
  days: number[]
}

export interface WellbeingConfig {
  /** The user has set the reminders up at least once. */
  hasBeenConfigured: boolean
  hydration: WellbeingReminderConfig
  movement: WellbeingReminderConfig
}

export interface WellbeingState {
  wellbeing: WellbeingConfig
}

const reminder = (): WellbeingReminderConfig => ({
  from: WELLBEING_DEFAULTS.START_TIME,
  to: WELLBEING_DEFAULTS.END_TIME,
  widget: false,
  frequency: WELLBEING_DEFAULTS.FREQUENCY,
  days: [...WELLBEING_DEFAULTS.DAYS],
})

export const defaultWellbeingConfig = (): WellbeingConfig => ({
  hasBeenConfigured: false,
  hydration: reminder(),
  movement: reminder(),
})

export const wellbeingSlice = createSlice({
  name: 'wellbeing',
  initialState: (): WellbeingState => ({ wellbeing: defaultWellbeingConfig() }),
  reducers: {
    setWellbeing(state, { payload }: PayloadAction<WellbeingConfig>) {
      state.wellbeing = payload
    },
    setHydration({ wellbeing }, { payload }: PayloadAction<Partial<WellbeingReminderConfig>>) {
      Object.assign(wellbeing.hydration, payload)
    },
    setMovement({ wellbeing }, { payload }: PayloadAction<Partial<WellbeingReminderConfig>>) {
      Object.assign(wellbeing.movement, payload)
    },
    setHydrationWidgetOn({ wellbeing }, { payload }: PayloadAction<boolean>) {
      wellbeing.hydration.widget = payload
      wellbeing.hasBeenConfigured ||= payload
    },
    setMvmntWidgetOn({ wellbeing }, { payload }: PayloadAction<boolean>) {
      wellbeing.movement.widget = payload
      wellbeing.hasBeenConfigured ||= payload
    },
    setHydrationFrequency({ wellbeing }, { payload }: PayloadAction<number>) {
      wellbeing.hydration.frequency = payload
    },
    setMovementFrequency({ wellbeing }, { payload }: PayloadAction<number>) {
      wellbeing.movement.frequency = payload
    },
    setHydrationDays({ wellbeing }, { payload }: PayloadAction<number[]>) {
      wellbeing.hydration.days = payload
    },
    setMovementDays({ wellbeing }, { payload }: PayloadAction<number[]>) {
      wellbeing.movement.days = payload
    },
    markWellbeingConfigured({ wellbeing }) {
      wellbeing.hasBeenConfigured = true
    },
  },
})

export const {
  setWellbeing,
  setHydration,
  setMovement,
  setHydrationWidgetOn,
  setMvmntWidgetOn,
  setHydrationFrequency,
  setMovementFrequency,
  setHydrationDays,
  setMovementDays,
  markWellbeingConfigured,
} = wellbeingSlice.actions
