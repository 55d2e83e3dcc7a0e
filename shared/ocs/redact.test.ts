import { expect, test } from 'vitest'
import { redact } from './redact'

test('keeps the names of settings and members, and only numbers and switches of their values', () => {
  const members = [
    { name: 'New password', type: 'string', value: 'secret', value_string: 'secret' },
    { name: 'Port', value: 514, value_int: 514, value_enum_array: ['secret'] },
  ]
  const message = {
    type: 'DeviceSetting',
    deviceId: 'bar',
    setting: {
      name: 'Provision Server',
      value: null,
      value_compound: members,
      value_struct_array: [{ password: 'secret' }],
      auto_mode: false,
      meta: { type: 'compound', default_value: 'secret', default_int_value: 3, possible_values: ['On', 'Off'] },
    },
  }
  const logged = redact(message)
  expect(JSON.stringify(logged)).not.toContain('secret')
  expect(logged).toMatchObject({
    type: 'DeviceSetting',
    deviceId: 'bar',
    setting: {
      name: 'Provision Server',
      value_compound: [{ name: 'New password' }, { name: 'Port', value: 514, value_int: 514 }],
      meta: { default_int_value: 3, possible_values: ['On', 'Off'] },
    },
  })
})
