import { existsSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'

/** Looks for `simulator/pictures` in every folder above, as the code may be bundled elsewhere in the project. */
function findFolder(from: string): string {
  const folder = join(from, 'simulator', 'pictures')
  if (existsSync(folder)) return folder
  if (dirname(from) === from) throw new Error('The folder simulator/pictures is missing')
  return findFolder(dirname(from))
}

const folder = findFolder(import.meta.dirname)

/** The address from which the page loads a picture on this machine. */
const address = (name: string): string => `media:///${join(folder, `${name}.png`).replaceAll('\\', '/').replace(/^\//, '')}`

/** Values of the setting "Product Images", in all the formats that devices use. */
export const productImages = {
  one: (name: string): string => JSON.stringify([{ url: address(name) }]),
  ranked: (name: string): string => JSON.stringify([{ key: 'HIGHEST_PRIORITY', url: address(name) }]),
  tagged: (name: string, tag: string): string => JSON.stringify({ Edges: [{ Node: { Url: address(name), tags: [tag] } }] }),
  catalogued: (name: string): string =>
    JSON.stringify({
      data: { hardwareProduct: { productImages: { edges: [{ node: { url: address(name), tags: [] } }] } } },
    }),
  earbuds: (name: string): string =>
    JSON.stringify(['left', 'right', 'pair'].map((side) => ({ key: side.toUpperCase(), url: address(`${name}-${side}`) }))),
}

/** One of four pictures by a room camera (1 to 4), in Base64. The presenter is elsewhere in each. */
export const still = (step: number): string => readFileSync(join(folder, `room-${step}.jpg`)).toString('base64')
