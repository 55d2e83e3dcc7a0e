import { describe, expect, it } from 'vitest'
import type { DeviceSettingRecord } from '#shared/device-settings/types'
import { translateBaseSetting, translateMetadata, upsertCompoundMetadata } from './model'

describe('metadata', () => {
  it('fills limits that the device gives as null, and leaves missing ones out', () => {
    expect(translateMetadata({ range_min: null, range_step: null })).toMatchObject({
      rangeMin: 0,
      rangeStep: 1,
      rangeMax: undefined,
    })
  })

  it('lets actions be written but never read', () => {
    const compound = [{ name: 'WiFi Action', is_readable: true, is_writable: false, is_action: true }]
    expect(translateMetadata({ compound }).compound?.[0]?.meta).toMatchObject({ readable: false, writable: true })
  })
})

describe('a compound setting', () => {
  const compound = [
    { name: 'Remote Logging Port', type: 'string', is_readable: true },
    { name: 'Remote Logging Status', type: 'enum', range_min: null },
  ]
  const record: DeviceSettingRecord = {
    name: 'Remote Logging',
    value_compound: [{ name: 'Remote Logging Status', type: 'enum', value_enum: 'registered', value_int: null }],
    meta: { type: 'compound', visible: true, enabled: true, compound },
  }

  it('shows its members as the catalogue says, and unknown ones without a title', () => {
    const { valueCompound, controlType } = translateBaseSetting(upsertCompoundMetadata(record, compound))
    expect(controlType).toBe('REMOTE_LOGGING')
    expect(valueCompound).toMatchObject([
      {
        id: 'Remote Logging Status',
        valueEnum: 'registered',
        valueInt: undefined,
        controlType: 'DROPDOWN_W_ICONS',
        order: 99,
        hideTitle: true,
      },
      { id: 'Remote Logging Port', valueString: undefined, controlType: 'TEXT_FIELD_ADVANCED', order: 4, meta: { readable: true } },
    ])
    expect(valueCompound[1]?.regexPattern?.test('51x')).toBe(false)
  })

  it('has members without metadata while the device has described none', () => {
    const [status] = translateBaseSetting({ ...record, meta: undefined }).valueCompound
    expect(status).toMatchObject({ valueEnum: 'registered', controlType: 'DROPDOWN_W_ICONS', meta: undefined })
  })
})

it('finds the texts of a setting under either of its names', () => {
  const textKey = (name: string) => translateBaseSetting({ name }).textKey
  expect(['0x0C90', '0xC90', 'Sidetone'].map(textKey)).toEqual(['DeviceSettings.0xC90', 'DeviceSettings.0xC90', 'DeviceSettings.Sidetone'])
})
