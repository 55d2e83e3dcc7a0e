import { expect, test } from 'vitest'
import { arrange, EDGES, type Edges, moveEdge, moveZone } from './frames'
import { arrange as arrangePerimeter, type Perimeter, resize, wholeUnits } from './perimeter'

const usual: Edges = Object.fromEntries(EDGES.map(({ name, usual }) => [name, usual]))
const edgesOf = (edges: Edges) => EDGES.map(({ name }) => edges[name])

const edge = (name: string) => EDGES.find((candidate) => candidate.name.endsWith(name))!

test.each([
  ['Stage Frame Left', 130, 130],
  ['Stage Frame Left', 134, 130],
  ['Stage Frame Left', 135, 140],
  ['Stage Frame Left', -500, 30],
  ['Stage Frame Left', 1000, 360],
  ['Stage Frame Right', 3000, 1890],
  ['Stage Frame Right', 0, 1560],
  ['Stage Frame Bottom', 3000, 1050],
  ['Stage Frame Top', 500, 240],
  ['Track Zone Left', 0, 130],
  ['Track Zone Left', 1800, 1430],
  ['Track Zone Right', 1900, 1770],
  ['Track Zone Top', 0, 140],
  ['Track Zone Bottom', 0, 370],
])('%s, dragged to %i, goes to %i', (name, to, expected) => {
  const moved = moveEdge(usual, edge(name), to)
  expect(moved).toEqual({ ...usual, [edge(name).name]: expected })
})

test.each<[string, 'x' | 'y', number, [number, number]]>([
  ['to the right until the stage frame ends', 'x', 900, [630, 1770]],
  ['up until the stage frame ends', 'y', -900, [140, 560]],
  ['a little', 'x', 33, [420, 1560]],
])('the tracking zone keeps its size when it is moved %s', (_, axis, by, expected) => {
  const moved = edgesOf(moveZone(usual, axis, by))
  expect(axis === 'x' ? moved.slice(4, 6) : moved.slice(6)).toEqual(expected)
  expect(moved.slice(0, 4)).toEqual(edgesOf(usual).slice(0, 4))
})

test.each([
  ['usual ones stay', edgesOf(usual), edgesOf(usual)],
  ['those that are no multiples of ten stay too', [101, 1803, 113, 987, 395, 1533, 277, 693], [101, 1803, 113, 987, 395, 1533, 277, 693]],
  ['those outside the picture come in', [-50, 2500, 110, 990, -90, 2600, 270, 690], [30, 1890, 110, 990, 60, 1860, 270, 690]],
  ['crossed ones are parted', [1800, 100, 110, 990, 1530, 390, 270, 690], [1730, 1890, 110, 990, 1760, 1860, 270, 690]],
])('stored edges: %s', (_, stored, arranged) => {
  expect(edgesOf(arrange(Object.fromEntries(EDGES.map(({ name }, place) => [name, stored[place]!]))))).toEqual(arranged)
})

const PIXEL = 24 / 330

test.each<[string, Perimeter, keyof Perimeter, number, Perimeter]>([
  ['the width changes by whole units', { width: 12, front: 3, depth: 16 }, 'width', 20, { width: 13, front: 3, depth: 16 }],
  ['it gets no wider than the drawing', { width: 12, front: 3, depth: 16 }, 'width', 900, { width: 24, front: 3, depth: 16 }],
  ['it keeps a least width', { width: 12, front: 3, depth: 16 }, 'width', -900, { width: 2, front: 3, depth: 16 }],
  ['the near edge stops before the far one', { width: 12, front: 3, depth: 16 }, 'front', 900, { width: 12, front: 14, depth: 16 }],
  ['the far edge stops before the near one', { width: 12, front: 3, depth: 16 }, 'depth', -900, { width: 12, front: 3, depth: 5 }],
  ['the smallest is drawn when nothing is stored', { width: 0, front: 0, depth: 0 }, 'depth', 0, { width: 2, front: 0, depth: 2 }],
  [
    'one that is too large is made to fit the drawing',
    { width: 90, front: 40, depth: 50 },
    'depth',
    0,
    { width: 24, front: 22, depth: 24 },
  ],
])('the border that a camera keeps to: %s', (_, stored, measure, pixels, expected) => {
  expect(wholeUnits(resize(arrangePerimeter(stored), measure, pixels * PIXEL))).toEqual(expected)
})
