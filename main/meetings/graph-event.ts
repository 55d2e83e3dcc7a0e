import { meetingEnd, meetingStart } from '#shared/meetings/times'
import type { MeetingRecord, MeetingTime } from '#shared/slices/meetings'
import { cryptoHelpers } from '../ocs/crypto'

/** An event of the calendar, as far as it is asked for. Any part may be missing. */
export interface GraphEvent {
  id?: string
  subject?: string | null
  body?: { content?: string }
  start?: MeetingTime
  end?: MeetingTime
  location?: { displayName?: string }
  onlineMeeting?: { joinUrl?: string } | null
  isAllDay?: boolean
}

const DAY_MS = 86_400_000
const ZOOM_LINK = /https:\/\/[^\s;]*zoom[^\s;]*\/j\/[^\s;]*/i
const TEAMS_PHRASE = /Microsoft Teams Meeting/i

/** Invitations fill the place with links and standard phrases, which become one short label. */
export function cleanLocationName(text = ''): string | undefined {
  const label = TEAMS_PHRASE.test(text) ? 'Microsoft Teams Meeting' : ZOOM_LINK.test(text) ? 'Zoom Webinar' : ''
  const places = text.split(';').map((piece) => piece.replace(ZOOM_LINK, '').replace(TEAMS_PHRASE, '').trim())
  return [label, ...places].filter(Boolean).join(' | ') || undefined
}

const hostOf = (address: string): string => (URL.canParse(address) ? new URL(address).hostname : '')

/** The place of a Zoom meeting may hold its link. */
function joinAddress({ onlineMeeting, location }: GraphEvent): string | undefined {
  if (onlineMeeting?.joinUrl) return onlineMeeting.joinUrl
  const addresses = location?.displayName?.match(/https:\/\/[^\s;]+/gi) ?? []
  return addresses.find((address) => hostOf(address).includes('zoom'))
}

function serviceOf(address = ''): MeetingRecord['service'] {
  if (address.includes('zoom')) return 'Zoom'
  return address.includes('teams') ? 'Teams' : 'Other'
}

const isTime = (time?: MeetingTime): time is MeetingTime => Boolean(time?.dateTime && time.timeZone)

/** Nothing for an event that can't be told from others, or whose times nobody can read or run backwards. */
export function mapGraphEvent(event: GraphEvent): MeetingRecord | undefined {
  const { start, end } = event
  const content = [event.body?.content, start?.dateTime, end?.dateTime].join('')
  const id = event.id || (content && cryptoHelpers.hashChunckedFNV(content))
  if (!id || !isTime(start) || !isTime(end)) return undefined
  const isAllDay = event.isAllDay === true || Date.parse(end.dateTime) - Date.parse(start.dateTime) > DAY_MS
  const times = { start, end, isAllDay }
  if (!(meetingStart(times) <= meetingEnd(times))) return undefined
  const onlineMeetingUrl = joinAddress(event)
  return {
    id,
    subject: event.subject ?? '',
    ...times,
    locationName: cleanLocationName(event.location?.displayName),
    onlineMeetingUrl,
    service: serviceOf(onlineMeetingUrl),
  }
}
