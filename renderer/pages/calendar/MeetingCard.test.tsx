// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MeetingCard } from './MeetingCard'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-05T00:16:00') }))
afterEach(() => void vi.useRealTimers())

test.each([
  [
    'a meeting that goes on past midnight has the date of its start',
    '2026-03-04T23:30:00',
    '2026-03-05T00:30:00',
    false,
    'Wed, Mar. 4th 2026',
  ],
  ['an all-day event that began days ago has today’s date', '2026-03-03T00:00:00', '2026-03-07T00:00:00', true, 'Thu, Mar. 5th 2026'],
])('%s', (_case, start, end, isAllDay, date) => {
  const time = (dateTime: string) => ({ dateTime, timeZone: 'local' })
  render(<MeetingCard showDate meeting={{ id: '1', subject: '', start: time(start), end: time(end), isAllDay, service: 'Other' }} />)
  expect(screen.queryByText(date)).not.toBeNull()
})
