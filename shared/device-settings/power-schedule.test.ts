import { expect, test } from 'vitest'
import { formatDaysString, parseDaysString, parseTimeAndPeriod } from './power-schedule'

test.each([
  ['07:30PM', '07:30 PM'],
  ['07:30pm', '07:30 PM'],
  [' 7:30 p.m. ', '07:30 PM'],
  ['7:30', '07:30 AM'],
  ['0730', '07:30 AM'],
  ['730', '07:30 AM'],
  ['7', '07:00 AM'],
  ['7p', '07:00 PM'],
  ['19:30', '07:30 PM'],
  ['12:05', '12:05 AM'],
  ['0:05', '12:05 AM'],
  ['00:05PM', undefined],
  ['19:30AM', undefined],
  ['24:00', undefined],
  ['7:60', undefined],
  ['7:3', undefined],
  ['99:99XX', undefined],
  ['7m', undefined],
  ['', undefined],
])('the time "%s" is read as %s', (text, expected) => {
  const read = parseTimeAndPeriod(text)
  expect(read && `${read.time} ${read.period}`).toBe(expected)
})

test('a time without AM or PM keeps the one that was chosen before', () => {
  expect(parseTimeAndPeriod('7:30', 'PM')).toEqual({ time: '07:30', period: 'PM' })
  expect(parseTimeAndPeriod('0:30', 'PM')?.period).toBe('AM')
})

test('days are written from Sunday to Saturday', () => {
  expect(formatDaysString(['Sa', 'Th', 'M', 'Su'])).toBe('SuMThSa')
  expect(parseDaysString('SuMThSa')).toEqual(['Su', 'M', 'Th', 'Sa'])
  expect(parseDaysString('')).toEqual([])
})
