import { expect, test } from 'vitest'
import { darkenColor, normalizeColorToHex } from './colors'

test.each([
  ['#ABC', '#aabbcc'],
  ['#abcd', '#aabbcc'],
  ['#12345678', '#123456'],
  [' #FEFEFE ', '#fefefe'],
  ['rgb(100%, 0, 50%)', '#ff0080'],
  ['rgba(300, -5, 127.6, 0.5)', '#ff0080'],
  ['rgb(1, 2)', undefined],
  ['rgb(a, b, c)', undefined],
  ['hsl(120, 100%, 50%)', '#00ff00'],
  ['hsla(-120deg, 1, 0.5, 0.2)', '#0000ff'],
  ['hsl(360, 100%, 50%)', '#ff0000'],
  ['Canvas', undefined],
  ['', undefined],
])('%s reads as %s', (color, hex) => {
  expect(normalizeColorToHex(color)).toBe(hex)
})

test.each([
  ['#ffffff', 0.7, '#4d4d4d'],
  ['#202020', 0.7, '#0a0a0a'],
  ['#FEFEFE', 2, '#000000'],
  ['Canvas', 0.7, 'Canvas'],
])('%s darkened by %d is %s', (color, amount, darker) => {
  expect(darkenColor(color, amount)).toBe(darker)
})
