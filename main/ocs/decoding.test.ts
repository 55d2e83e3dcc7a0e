import { expect, test, vi } from 'vitest'
import { log } from '#shared/log'
import { decodeMessage } from './decoding'

const decode = (message: object) => decodeMessage(JSON.stringify(message))
const device = { deviceId: 'one', productName: 'One', deviceType: 'Hologram', attached: true, state: 'Online' }

test("takes what a newer service adds, and what it hasn't got for absent", () => {
  const added = { hologram: { size: 3 } }
  expect(decode({ type: 'DeviceUpdated', device: { ...device, ...added, parentId: null, supportData: null } })).toEqual({
    type: 'DeviceUpdated',
    device: { ...device, ...added },
  })
})

test('takes the possible values of a setting as text, whatever they are', () => {
  const meta = { type: 'int', possible_values: [1, 'two', true], default_value: null }
  expect(decode({ type: 'DeviceSetting', deviceId: 'one', setting: { name: 'Interval', value: 1, meta } })).toMatchObject({
    setting: { value: 1, meta: { possible_values: ['1', 'two', 'true'], default_value: null } },
  })
})

test('names the field that does not fit', () => {
  expect(() => decode({ type: 'DeviceUpdated', device: { ...device, attached: 'yes' } })).toThrow(/DeviceUpdated.*device\.attached/)
})

test('leaves only the odd one out of a list', () => {
  const warn = vi.spyOn(log, 'warn').mockReturnValue()
  expect(decode({ type: 'DeviceList', devices: [{ ...device, attached: 'yes' }, device] })).toMatchObject({ devices: [device] })
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('attached'))
})
