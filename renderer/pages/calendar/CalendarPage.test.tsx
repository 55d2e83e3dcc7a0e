// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Provider } from 'react-redux'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { store } from '#shared/store/store'
import { CalendarPage } from './CalendarPage'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-03-05T23:59:30'), shouldAdvanceTime: true }))
afterEach(() => void vi.useRealTimers())

test('at midnight the calendar goes on to the new day, unless the user has chosen another', async () => {
  render(
    <Provider store={store}>
      <MemoryRouter>
        <CalendarPage />
      </MemoryRouter>
    </Provider>,
  )
  const chosen = () => screen.getByRole('button', { pressed: true }).getAttribute('aria-label')
  const pass = (hours: number) => act(() => vi.advanceTimersByTime(hours * 3_600_000 + 60_000))
  expect(chosen()).toBe('Thursday, March 5')
  pass(0)
  expect(chosen()).toBe('Friday, March 6')
  // The computer sleeps over the weekend, so no timer runs at midnight.
  vi.setSystemTime(new Date('2026-03-09T08:00:00'))
  act(() => vi.advanceTimersByTime(1000))
  expect(chosen()).toBe('Monday, March 9')
  await userEvent.setup({ advanceTimers: vi.advanceTimersByTime }).click(screen.getByRole('button', { name: 'Thursday, March 12' }))
  pass(24)
  expect(chosen()).toBe('Thursday, March 12')
})
