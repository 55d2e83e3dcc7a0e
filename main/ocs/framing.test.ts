import { expect, test } from 'vitest'
import { FrameReader, toFrame } from './framing'

test.each([
  ['two frames and half of one at a time', ['a\u0001b\u0001c', 'd\u0001'], [['a', 'b'], ['cd']]],
  ['empty frames, which are left out', ['\u0001\u0001a\u0001'], [['a']]],
  ['a frame in many chunks', ['a', 'b', 'c', '\u0001'], [[], [], [], ['abc']]],
])('received bytes are cut into frames: %s', (_, chunks, expected) => {
  const reader = new FrameReader()
  expect(chunks.map((chunk) => reader.push(Buffer.from(chunk)))).toEqual(expected)
})

test('a character whose bytes arrive in two chunks is read correctly', () => {
  const bytes = Buffer.from(toFrame('Büro 🎧'))
  for (let cut = 1; cut < bytes.length; cut++) {
    const reader = new FrameReader()
    expect([...reader.push(bytes.subarray(0, cut)), ...reader.push(bytes.subarray(cut))]).toEqual(['Büro 🎧'])
  }
})
