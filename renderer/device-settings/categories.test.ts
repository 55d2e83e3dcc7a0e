import { describe, expect, it } from 'vitest'
import type { DeviceSettingMeta } from '#shared/device-settings/types'
import { categoriseDeviceSettings } from './categories'
import { metaOnlySetting, translateBaseSetting } from './model'

const setting = (name: string, meta: DeviceSettingMeta = {}) =>
  translateBaseSetting(metaOnlySetting(name, { type: 'bool', visible: true, enabled: true, ...meta }))
const settings = (...names: string[]) => names.map((name) => setting(name))
const shown = (list: ReturnType<typeof settings>) =>
  categoriseDeviceSettings(list).map(({ category, settings }) => [category, ...settings.map(({ id }) => id)])

describe('a setting that two categories list is shown in one', () => {
  it.each([
    [
      'call tones are general settings on devices without "Calls"',
      ['Answering Call', 'Incoming Call'],
      [['General', 'Answering Call', 'Incoming Call']],
    ],
    [
      'call tones have no rows of their own beside "Calls", which contains them',
      ['Answering Call', 'Incoming Call', 'Calls'],
      [['Voice Prompts & Tones', 'Calls']],
    ],
    ['the hold reminder is a general setting on devices without "Manage All"', ['Hold Reminder'], [['General', 'Hold Reminder']]],
    [
      'the hold reminder follows "Manage All" on devices that have both',
      ['Hold Reminder', 'Manage All'],
      [['Voice Prompts & Tones', 'Manage All', 'Hold Reminder']],
    ],
    [
      'the restart is an administrator’s setting, and none of the resets',
      ['Restart Device', 'Factory Reset'],
      [
        ['Admin', 'Restart Device'],
        ['Reset Device', 'Factory Reset'],
      ],
    ],
  ])('%s', (_, names, expected) => expect(shown(settings(...names))).toEqual(expected))
})

it('sorts by order number, and settings with equal numbers as the catalogue does', () => {
  expect(shown(settings('Equalizer', 'Dialtone On/Off', 'Base Ringer Volume', 'Desk Phone Volume', 'Ringtone', 'Desk Phone'))).toEqual([
    ['Ringtones & Volume', 'Desk Phone', 'Ringtone', 'Desk Phone Volume', 'Base Ringer Volume'],
    ['Softphones & Media Players', 'Dialtone On/Off'],
    ['Sound', 'Equalizer'],
  ])
})

it('keeps the audio settings of headsets and monitors apart', () => {
  expect(shown(settings('Display Speaker Volume', 'Audio Bass'))).toEqual([
    ['Audio', 'Audio Bass'],
    ['Audio', 'Display Speaker Volume'],
  ])
})

it('finds a setting under its alias too', () => {
  expect(shown(settings('0xC90'))).toEqual([['General', '0xC90']])
})

it('leaves out hidden and unknown settings', () => {
  expect(shown([setting('Sidetone', { visible: false }), setting('Made Up'), setting('Wearing Sensor', { read_only: true })])).toEqual([
    ['Sensors & Presence', 'Wearing Sensor'],
  ])
})

it('shows "General" only for devices that have one of its parts, such as the time server', () => {
  const ntpMode = { type: 'compound', compound: [{ name: 'General NTP Mode', type: 'enum' }] }
  expect(shown([setting('General')])).toEqual([])
  expect(shown(settings('General', 'General NTP Server'))).toEqual([['Admin', 'General']])
  expect(shown([setting('General', ntpMode)])).toEqual([['Admin', 'General']])
})

it('gives a subsetting a row of its own when the device lacks the setting above it', () => {
  const catalogue = [
    {
      order: 1,
      category: 'Lights',
      settings: [{ order: 1, id: 'Lamp', subsettings: [{ order: 4, id: 'Colour', promotedWhenParentMissing: true }] }],
    },
  ]
  const rows = (...names: string[]) => categoriseDeviceSettings(settings(...names), catalogue)[0]?.settings.map(({ id }) => id)
  expect(rows('Colour')).toEqual(['Colour'])
  expect(rows('Lamp', 'Colour')).toEqual(['Lamp'])
})

it('returns the same objects for categories and rows in which nothing has changed', () => {
  const before = settings('Sidetone', 'Ringtone', 'Wearing Sensor')
  const after = [setting('Sidetone', { enabled: false }), ...before.slice(1)]
  const [ringtones, sensors] = categoriseDeviceSettings(before)
  const [changedRingtones, sameSensors] = categoriseDeviceSettings(after)
  expect(sameSensors).toBe(sensors)
  expect(changedRingtones?.settings[0]).not.toBe(ringtones?.settings[0])
  expect(changedRingtones?.settings[1]).toBe(ringtones?.settings[1])
})
