import { createSlice, type PayloadAction } from '@reduxjs/toolkit'

/** A wall-clock time (ISO 8601 without offset) in a named zone. */
export interface MeetingTime {
  dateTime: string
  timeZone: string
}

export interface MeetingRecord {
  id: string
  subject: string
  start: MeetingTime
  end: MeetingTime
  locationName?: string
  onlineMeetingUrl?: string
  service: 'Teams' | 'Zoom' | 'Other'
  isAllDay: boolean
}

export interface MeetingDayRecord {
  status: 'idle' | 'loading' | 'succeeded' | 'failed'
  data: MeetingRecord[] | null
  error: string | null
  /** Milliseconds since the epoch. */
  lastRequestTime: number | null
}

export type MeetingProvider = 'microsoft-meetings' | 'mock-meetings' | 'mock-meetings-failed-status'

export interface MeetingsState {
  /** By local calendar day (YYYY-MM-DD). A failed day keeps what was known of it, unless the account was refused. */
  meetings: Record<string, MeetingDayRecord>
  dismissedIds: string[]
  provider: MeetingProvider
  isProviderLoggedIn: boolean
  /** When `meetings` last changed. Host and page each note the time at which they learned of it. */
  lastUpdate?: number
}

const initialState: MeetingsState = {
  meetings: {},
  dismissedIds: [],
  provider: 'microsoft-meetings',
  isProviderLoggedIn: false,
}

export const meetingsSlice = createSlice({
  name: 'meetings',
  initialState,
  reducers: {
    updateDay(state, { payload }: PayloadAction<{ day: string; data: MeetingDayRecord }>) {
      state.meetings[payload.day] = payload.data
      state.lastUpdate = Date.now()
    },
    clearMeetings(state) {
      state.meetings = {}
      state.lastUpdate = Date.now()
    },
    hydrateDismissedIds(state, { payload }: PayloadAction<string[]>) {
      state.dismissedIds = payload
    },
    dismissMeeting(state, { payload: id }: PayloadAction<string>) {
      if (!state.dismissedIds.includes(id)) state.dismissedIds.push(id)
    },
    /** Takes the ids of the meetings to forget. A list of those to keep would lack what the user dismisses meanwhile. */
    forgetDismissedMeetings(state, { payload: ids }: PayloadAction<string[]>) {
      state.dismissedIds = state.dismissedIds.filter((id) => !ids.includes(id))
    },
    setProvider(state, { payload }: PayloadAction<MeetingProvider>) {
      state.provider = payload
    },
    setIsProviderLoggedIn(state, { payload }: PayloadAction<boolean>) {
      state.isProviderLoggedIn = payload
    },
  },
})

export const {
  updateDay,
  clearMeetings,
  hydrateDismissedIds,
  dismissMeeting,
  forgetDismissedMeetings,
  setProvider,
  setIsProviderLoggedIn,
} = meetingsSlice.actions
