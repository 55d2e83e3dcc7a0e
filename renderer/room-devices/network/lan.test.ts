import { expect, test } from 'vitest'
import { translateBaseSetting } from '../../device-settings/model'
import { lanValues, readLanStatus, USES_8021X } from './lan'

const setting = (values: Record<string, unknown>) =>
  translateBaseSetting({
    name: 'Compound',
    value_compound: Object.entries(values).map(([name, value]) => ({ name, value: value as string })),
    meta: {
      type: 'compound',
      compound: Object.entries(values).map(([name, value]) => ({ name, type: value === true ? 'bool' : 'string' })),
    },
  })

const STORED = { 'LAN DHCP': 0, 'IP Address': '10.0.0.7', 'Subnet mask': '255.0.0.0', LLDP: true }
const STATUS = {
  'LAN Connect Status': 'connected',
  'LAN Status IP Address': '10.0.0.8',
  'LAN Connection Info Subnet Mask': '255.255.0.0',
  'LAN Connection Info DHCP enabled': true,
  'LAN Connection Info LLDP enabled': false,
  'LAN Connection Info 8021x enabled': true,
}

test('the status counts while there is a link, and the settings while there is none', () => {
  const signIn = setting({ 'LAN 8021x Connect Param Identity': '' })
  const values = (status?: object) => {
    const {
      'LAN DHCP': dhcp,
      'IP Address': address,
      'Subnet mask': mask,
      LLDP: lldp,
      [USES_8021X]: isSignedIn,
    } = lanValues(setting(STORED), signIn, status && setting({ ...STATUS, ...status }))
    return [dhcp, address, mask, lldp, isSignedIn]
  }
  const inUse = ['1', '10.0.0.8', '255.255.0.0', false, true]
  const stored = ['0', '10.0.0.7', '255.0.0.0', true, false]
  expect(values({})).toEqual(inUse)
  expect(values({ 'LAN Connect Status': 'link_ready', 'LAN Status IP Address': '0.0.0.0' })).toEqual(inUse.with(1, '10.0.0.7'))
  expect(values({ 'LAN Connect Status': 'disconnected' })).toEqual(stored)
  expect(values()).toEqual(stored)
})

test.each<[unknown, string]>([
  [1, '1'],
  ['1', '1'],
  [true, '1'],
  [0, '0'],
  ['0', '0'],
  [false, '0'],
  [null, '1'],
])('DHCP reported as %j', (reported, value) => {
  expect(lanValues(setting({ 'LAN DHCP': reported }), undefined, undefined)['LAN DHCP']).toBe(value)
})

test('a link without an address has none', () => {
  expect(readLanStatus(setting({ ...STATUS, 'LAN Status IP Address': '0.0.0.0' }))).toMatchObject({ isLinked: true, address: undefined })
})
