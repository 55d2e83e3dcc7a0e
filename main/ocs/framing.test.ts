import { expect, test } from 'vitest'
import { FrameReader, toFrame } from './framing'

test.each([
  ['several frames and half of one', ['a\u0001b\u0001c', 'd\u0001'], [['a', 'b'], ['cd']]],
  ['empty frames', ['\u0001\u0001a\u0001'], [['a']]],
  ['a frame over many chunks', ['a', 'b', 'c', '\u0001'], [[], [], [], ['abc']]],
])('cuts %s', (_, chunks, expected) => {
  const reader = new FrameReader()
  expect(chunks.map((chunk) => reader.push(Buffer.from(chunk)))).toEqual(expected)
})

test('keeps a character whose bytes arrive in two chunks', () => {
  const bytes = Buffer.from(toFrame('Büro 🎧'))
  for (let cut = 1; cut < bytes.length; cut++) {
    const reader = new FrameReader()
    expect([...reader.push(bytes.subarray(0, cut)), ...reader.push(bytes.subarray(cut))]).toEqual(['Büro 🎧'])
  }
})
