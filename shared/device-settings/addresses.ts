/** A device's fixed address in its network, the mask that gives the network's size, and the gateway to other networks. */
export interface StaticAddress {
  address: string
  mask: string
  gateway: string
}

const toNumber = (address: string): number => address.split('.').reduce((number, part) => number * 256 + Number(part || NaN), 0)

/** Finds the part that is wrong, and with which the device would lose its network. */
export function findWrongPart({ address, mask, gateway }: StaticAddress): keyof StaticAddress | undefined {
  const [host, size, way] = [toNumber(address), 2 ** 32 - toNumber(mask), toNumber(gateway)]
  const isForDevices = host >= toNumber('1.0.0.0') && host < toNumber('224.0.0.0') && !address.startsWith('127.')
  if (!isForDevices) return 'address'
  if (!Number.isInteger(Math.log2(size)) || size < 4 || size === 2 ** 32) return 'mask'
  if (host % size === 0 || host % size === size - 1) return 'address'
  return Math.floor(host / size) === Math.floor(way / size) && host !== way ? undefined : 'gateway'
}
