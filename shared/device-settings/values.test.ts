import { expect, test } from 'vitest'
import { translateBaseSetting } from '../../renderer/device-settings/model'
import type { DeviceSettingRecord } from './types'
import { readFlag, readNumber, readText } from './values'

test.each<[Omit<DeviceSettingRecord, 'name'>, string | undefined, number | undefined, boolean | undefined]>([
  [{ value_enum: 'Cloud' }, 'Cloud', undefined, undefined],
  [{ value: 'Local', value_enum: 'Cloud' }, 'Cloud', undefined, false],
  [{ value: 'Cloud', value_enum: null, value_string: null }, 'Cloud', undefined, false],
  [{ value: null, value_int: 3 }, '3', 3, undefined],
  [{ value: '3' }, '3', 3, false],
  [{ value: '' }, '', undefined, false],
  [{ value_bool: false, value: true }, 'false', 1, false],
  [{ value: 'TRUE' }, 'TRUE', undefined, true],
  [{ value: [{ name: 'Office' }] }, undefined, undefined, undefined],
])('%j has the same value as the device service sends it and as the page uses it', (values, text, number, flag) => {
  const record = { name: 'Manager', ...values }
  for (const setting of [record, translateBaseSetting(record)]) {
    expect([readText(setting), readNumber(setting), readFlag(setting)]).toEqual([text, number, flag])
  }
})
