// @vitest-environment jsdom
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { applyTheme, type ContrastMode } from './apply-theme'
import type { ThemeSide } from './theme'

const css = readFileSync('renderer/theme/tokens.css', 'utf8').replaceAll(/\/\*.*?\*\//gs, '')

/** The roles of tokens.css that hold in a mode, later rules over earlier ones. */
function rolesOf(side: ThemeSide, contrast: ContrastMode): Map<string, string> {
  const selectors = [':root', `:root[data-theme='${side}']`, `:root[data-high-contrast='${contrast}']`]
  const rules = [...css.matchAll(/^(:root\S*) \{(.*?)^\}/gms)].filter(([, selector]) => selectors.includes(selector!))
  return new Map(rules.flatMap(([, , body]) => [...body!.matchAll(/(--[\w-]+): ([^;]+);/g)].map(([, name, value]) => [name!, value!])))
}

type Rgb = [number, number, number]

function resolve(value: string, roles: Map<string, string>): Rgb {
  const name = /^var\((--[\w-]+)\)$/.exec(value)?.[1]
  if (name) return resolve(roles.get(name) ?? document.documentElement.style.getPropertyValue(name), roles)
  const mix = /^color-mix\(in srgb, (.+) (\d+)%, (.+)\)$/.exec(value)
  if (mix) {
    const [first, second] = [resolve(mix[1]!, roles), resolve(mix[3]!, roles)]
    return first.map((channel, at) => (channel * Number(mix[2]) + second[at]! * (100 - Number(mix[2]))) / 100) as Rgb
  }
  const hex = /^#(..)(..)(..)$/.exec(value)
  if (!hex) throw new Error(`No colour: "${value}"`)
  return hex.slice(1).map((channel) => parseInt(channel, 16)) as Rgb
}

function luminance(color: Rgb): number {
  const [red, green, blue] = color.map((channel) => {
    const share = channel / 255
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4
  }) as Rgb
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

function ratio(first: Rgb, second: Rgb): number {
  const [dark, light] = [luminance(first), luminance(second)].sort((a, b) => a - b) as [number, number]
  return (light + 0.05) / (dark + 0.05)
}

const PAGE_AND_CARD = ['--ui-background', '--ui-primary']

const TEXT: [text: string, surfaces: string[]][] = [
  ['--text-color-headings', PAGE_AND_CARD],
  ['--text-color-primary', [...PAGE_AND_CARD, '--ui-select', '--surface-floating']],
  ['--text-color-secondary', [...PAGE_AND_CARD, '--ui-select', '--surface-floating']],
  ['--text-accent', PAGE_AND_CARD],
  ['--text-positive', PAGE_AND_CARD],
  ['--text-negative', PAGE_AND_CARD],
  ['--text-warning', PAGE_AND_CARD],
  ['--cta-text', ['--cta', '--cta-hover', '--cta-pressed']],
  ['--accent-text', ['--accent']],
  ['--toast-positive-text', ['--toast-positive-background']],
  ['--toast-negative-text', ['--toast-negative-background']],
  ['--toast-neutral-text', ['--toast-neutral-background']],
]

const EDGES: [edge: string, surfaces: string[]][] = [
  ['--control-edge', PAGE_AND_CARD],
  ['--accent', PAGE_AND_CARD],
  ['--toggle-on-knob', ['--accent']],
]

test.each([
  ['light', 'none'],
  ['dark', 'none'],
  ['light', 'macos'],
  ['dark', 'macos'],
] as const)('text and edges stand out in the %s theme, increased contrast: %s', (side, contrast) => {
  applyTheme(side, contrast)
  const roles = rolesOf(side, contrast)
  const tooFaint = (pairs: [string, string[]][], minimum: number) =>
    pairs
      .flatMap(([color, surfaces]) => surfaces.map((surface) => ({ color, surface })))
      .map((pair) => ({ ...pair, ratio: ratio(resolve(`var(${pair.color})`, roles), resolve(`var(${pair.surface})`, roles)) }))
      .filter((pair) => pair.ratio < minimum)
  expect(tooFaint(TEXT, 4.5)).toEqual([])
  expect(tooFaint(EDGES, 3)).toEqual([])
})

test('styles read only custom properties that exist', () => {
  applyTheme('light', 'none')
  const files = readdirSync('renderer', { recursive: true, encoding: 'utf8' }).filter((file) => /\.(css|tsx?)$/.test(file))
  const sources = files.map((file) => readFileSync(`renderer/${file}`, 'utf8')).join('\n')
  const namesIn = (pattern: RegExp) => [...sources.matchAll(pattern)].map(([, name]) => name!)
  const defined = [...Array.from(document.documentElement.style), ...namesIn(/(--[\w-]+)['\]]*:/g)]
  expect(namesIn(/var\((--[\w-]+)/g).filter((name) => !defined.includes(name))).toEqual([])
})
