// @vitest-environment jsdom
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { DualRange } from './DualRange'
import { hourLabel, rangeLabel } from './hour-labels'

test.each([
  [0, 0, '12:00 am'],
  [11, 0, '11:00 am'],
  [12, 0, '12:00 pm'],
  [13, 0, '1:00 pm'],
  [24, 0, '12:00 am'],
  [24, 1, '24:00'],
  [7, 2, '7'],
])('hour %i in label format %i (0: 12-hour clock, 1: 24-hour clock, 2: number) reads %s', (hour, type, text) =>
  expect(hourLabel(hour, type)).toBe(text),
)

test.each([
  [9, 11, 0, '9:00 - 11:00 am'],
  [8, 13, 0, '8:00 am - 1:00 pm'],
  [22, 24, 0, '10:00 pm - 12:00 am'],
  [8, 13, 1, '8:00 - 13:00'],
])('hours %i to %i in label format %i (0: 12-hour clock, 1: 24-hour clock) read %s', (lower, upper, type, text) =>
  expect(rangeLabel(lower, upper, type)).toBe(text),
)

test('the thumbs are named, stay an hour apart and share a label when close', () => {
  const changeValue = vi.fn()
  const { rerender } = render(<DualRange min={0} max={24} lower={8} upper={13} labelsMergeInterval={5} changeValue={changeValue} />)
  expect(screen.getByText('8:00 am - 1:00 pm')).toBeTruthy()
  fireEvent.change(screen.getByRole('slider', { name: 'From' }), { target: { value: 20 } })
  fireEvent.change(screen.getByRole('slider', { name: 'to' }), { target: { value: 3 } })
  expect(changeValue.mock.calls).toEqual([
    ['lower', 12],
    ['higher', 9],
  ])

  rerender(<DualRange min={0} max={24} lower={8} upper={14} labelsMergeInterval={5} changeValue={changeValue} />)
  expect([screen.getByText('8:00 am'), screen.getByText('2:00 pm')]).toHaveLength(2)
})
