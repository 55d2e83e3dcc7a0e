import { expect, test } from 'vitest'
import { applyMockTransform } from './pseudo-locales'

test.each([
  ['Hello, world!', '¤¤¤¤¤, ¤¤¤¤¤!', '‡ Hello, world!tðk ‡'],
  ['Åland  Islands', '¤¤¤¤Å  ¤¤¤¤¤¤¤', '‡ Åland  Islandstðk ‡'],
  ['Redial (mobile only)', '¤¤¤¤¤¤ ¤¤¤¤¤¤( ¤¤¤¤)', '‡ Redial (mobile only)tðk ‡'],
  ['v{{version}} <bold>now</bold>.', '¤{{version}} <bold>¤¤¤</bold>.', '‡ v{{version}} <bold>now</bold>.tðk ‡'],
  [' — ', ' — ', '‡  — tðk ‡'],
  ['', '', ''],
])('%j is masked in one test language and marked in the other', (english, masked, marked) => {
  expect(applyMockTransform(english, 'mock-blargon7')).toBe(masked)
  expect(applyMockTransform(english, 'mock-klingon')).toBe(marked)
  expect(applyMockTransform(english, 'de')).toBe(english)
})
