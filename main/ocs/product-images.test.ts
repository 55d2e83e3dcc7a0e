import { expect, test } from 'vitest'
import { setLogWriter } from '#shared/log'
import type { DeviceRecord } from '#shared/ocs/messages'
import { extractProductImage } from './product-images'

setLogWriter(() => {})

const device: DeviceRecord = {
  deviceId: 'one',
  productName: 'Headset',
  deviceType: 'Headset',
  attached: true,
  state: 'Online',
}
const earbuds = { ...device, productName: 'Orrin earbuds', deviceType: 'Unknown' }

const graphQl = (...nodes: object[]) => ({
  data: { hardwareProduct: { productImages: { edges: nodes.map((node) => ({ node })) } } },
})
const front = { url: 'front.png', tags: ['front'] }
const key = (key: string, url: string, origin_url?: string) => ({ key, url, origin_url })

test.each<[string, { json: unknown; cushion?: string; of?: DeviceRecord; is: unknown }]>([
  ['the first, without cushions', { json: graphQl(front, { url: 'b.png' }), is: 'front.png' }],
  ['by a tag with a prefix', { json: graphQl(front, { url: 'b.png', tags: ['cushion: Over-Ear'] }), cushion: 'Over-Ear', is: 'b.png' }],
  ['by a tag without its hyphen', { json: graphQl(front, { url: 'b.png', tags: ['onear'] }), cushion: 'On-Ear', is: 'b.png' }],
  ['by its address', { json: graphQl(front, { url: 'x_On_Ear.png' }), cushion: 'On-Ear', is: 'x_On_Ear.png' }],
  ['the first, when none fits', { json: graphQl(front), cushion: 'None', is: 'front.png' }],
  ['none of an empty list', { json: graphQl(), is: undefined }],
  ['by the older spelling', { json: { Edges: [{ Node: { Url: 'a.png' } }] }, is: 'a.png' }],
  ['by the key of the cushions', { json: [key('HIGHEST_PRIORITY', 'a'), key('ONEAR', 'b', 'origin')], cushion: 'On Ear', is: 'b' }],
  [
    'the origin, when all addresses are alike',
    { json: [key('HIGHEST_PRIORITY', 'a'), key('ONEAR', 'a', 'origin')], cushion: 'On-Ear', is: 'origin' },
  ],
  ['by priority', { json: [key('FRONT', 'a'), key('HIGHEST_PRIORITY', 'b')], is: 'b' }],
  [
    'for each earbud, the left one for the pair',
    {
      json: [key('RIGHT', 'r'), key('LEFT', 'l', 'origin')],
      of: earbuds,
      is: { left: 'origin', right: 'r', pair: 'origin' },
    },
  ],
  ['one for earbuds without both sides', { json: [key('LEFT', 'l')], of: earbuds, is: 'l' }],
  ['out of plain addresses', { json: [5, { url: 'a.png' }], is: 'a.png' }],
  ['among the rest when one has no address', { json: [key('ONEAR', 'a'), { key: 'OVEREAR', url: null }], cushion: 'On-Ear', is: 'a' }],
  ['among the rest when one is nothing', { json: { Edges: [null, { Node: { Url: 'a.png' } }] }, is: 'a.png' }],
  ['among the rest when one has odd tags', { json: graphQl({ url: 'a.png', tags: 'front' }, { url: 'b.png' }), is: 'b.png' }],
  ['none of something else', { json: { pictures: ['a.png'] }, is: undefined }],
])('chooses %s', (_, { json, cushion, of = device, is }) => {
  const settings = cushion ? [{ name: 'Ear Cushion Type', value: cushion }] : []
  expect(extractProductImage(JSON.stringify(json), 'one', settings, of)).toEqual(is)
})
