import { expect, test } from 'vitest'
import type { CompoundMember, DeviceSettingMeta, DeviceSettingRecord } from '#shared/ocs/messages'
import { holdsWhatWasWritten, tellsWhatIsWritten } from './written'

const write = (value_compound: CompoundMember[]) =>
  ({ type: 'SetDeviceSetting', apiVersion: '1.0.0', deviceId: 'bar', name: 'LAN', value_compound }) as const

test.each<[string, CompoundMember, CompoundMember | undefined, boolean | undefined]>([
  ['the same address', { name: 'Gateway', value: '10.0.0.1' }, { name: 'Gateway', value_string: '10.0.0.1' }, true],
  ['another one', { name: 'Gateway', value: '10.0.0.1' }, { name: 'Gateway', value_string: '10.0.0.2' }, false],
  ['none any more', { name: 'Gateway', value: '10.0.0.1' }, { name: 'Gateway', value_string: '' }, false],
  ['1 for true', { name: 'LAN DHCP', value: true }, { name: 'LAN DHCP', value_int: 1 }, true],
  ['a choice in capitals', { name: 'Mode', value: 'Manual' }, { name: 'Mode', value_enum: 'MANUAL' }, true],
  ['an action, which has no value', { name: 'LAN Action', value: 'connect' }, { name: 'LAN Action', value: null }, undefined],
  ['a password, which is never told', { name: 'Proxy Password', value: 'a' }, { name: 'Proxy Password', value_string: '' }, undefined],
  ['nothing of it', { name: 'Gateway', value: '10.0.0.1' }, undefined, undefined],
])('a setting that reports %s', (_, sent, told, holds) => {
  const reported: DeviceSettingRecord = { name: 'LAN', value_compound: told ? [told] : [] }
  expect(holdsWhatWasWritten(reported, write([sent]))).toBe(holds)
})

test('a setting that never tells its value holds nobody knows what', () => {
  const sent = { ...write([]), name: 'Cert Delete Name', value: 'a certificate', value_compound: undefined }
  expect(holdsWhatWasWritten({ name: 'Cert Delete Name', value: null }, sent)).toBe(undefined)
  expect(holdsWhatWasWritten({ name: 'Cert Delete Name', value: 'another' }, sent)).toBe(false)
})

test('only what the device tells can be read back', () => {
  const meta = (member: object): DeviceSettingMeta => ({ visible: true, compound: [{ name: 'Gateway', ...member }] })
  const sent = write([{ name: 'Gateway', value: '10.0.0.1' }])
  expect(
    [{ is_readable: true }, { is_readable: false }, { is_readable: true, is_action: true }].map((member) =>
      tellsWhatIsWritten(meta(member), sent),
    ),
  ).toEqual([true, false, false])
  expect(tellsWhatIsWritten({ visible: true }, write([]))).toBe(false)
})
