import { log as mainLog } from '#shared/log'
import { createDay } from '#shared/meetings/days'
import { clearMeetings, type MeetingDayRecord, setIsProviderLoggedIn, updateDay } from '#shared/slices/meetings'
import { clearAuth } from '#shared/slices/msAuth'
import { selectNetworkMode } from '#shared/store/selectors'
import { addAppListener, type RootState, store } from '#shared/store/store'
import { restoreMsAccount } from './ms-auth'
import { MEETING_PROVIDERS } from './providers'

const log = mainLog.scope('MEETING_SERVICE')
const { dispatch, getState } = store

/** Whose meetings are shown. Those of another calendar are worth nothing. */
const calendarOf = ({ meetingsReducer, msAuthReducer }: RootState): string =>
  `${meetingsReducer.provider} ${msAuthReducer.user.email ?? ''}`

const isConnected = (state: RootState): boolean => MEETING_PROVIDERS[state.meetingsReducer.provider].isMeetingProviderLogged(state)

async function fetchDay(day: string): Promise<MeetingDayRecord> {
  const { fetchMeetings } = MEETING_PROVIDERS[getState().meetingsReducer.provider]
  try {
    const data = await fetchMeetings(day)
    log.info(`Updating meeting state to 'succeeded' for day: ${day}`)
    return { status: 'succeeded', data, error: null, lastRequestTime: Date.now() }
  } catch (reason) {
    log.error(`Failed to fetch and store meetings for day ${day}`, reason)
    const error = reason instanceof Error ? reason.message : 'An unknown error occurred'
    return { status: 'failed', data: null, error, lastRequestTime: Date.now() }
  }
}

const underWay = new Set<string>()
let lastRequest = Promise.resolve()

/** Asks the calendar for one day after the other, and for none twice at a time. */
export function fetchAndStoreMeetings(day: string): void {
  const calendar = calendarOf(getState())
  const request = `${calendar} ${day}`
  if (underWay.has(request)) return
  underWay.add(request)
  const run = async () => {
    const isStillShown = () => calendarOf(getState()) === calendar
    const data = isStillShown() && (await fetchDay(day))
    underWay.delete(request)
    if (data && isStillShown()) dispatch(updateDay({ day, data }))
  }
  lastRequest = lastRequest.then(run).catch((error) => log.error('Request in queue failed:', error))
}

const fetchToday = (): void => fetchAndStoreMeetings(createDay(new Date()))

function followCalendar(state: RootState, before: RootState): void {
  if (calendarOf(state) !== calendarOf(before)) {
    log.info('Another calendar, clearing meetings.')
    dispatch(clearMeetings())
    dispatch(setIsProviderLoggedIn(isConnected(state)))
  }
  if (isConnected(state)) fetchToday()
}

/** Nothing here waits for the network, nor anybody for this. */
export async function startCalendarService(): Promise<void> {
  if (selectNetworkMode(getState())) {
    log.info('Network mode enabled, skipping MS Auth Service initialization')
    dispatch(clearAuth())
    return
  }
  dispatch(
    addAppListener({
      predicate: (_action, state, before) =>
        state.msAuthReducer !== before.msAuthReducer || state.meetingsReducer.provider !== before.meetingsReducer.provider,
      effect: (_action, { getState, getOriginalState }) => followCalendar(getState(), getOriginalState()),
    }),
  )
  await restoreMsAccount()
}
