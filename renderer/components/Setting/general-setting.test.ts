// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import type { CompoundMember } from '#shared/device-settings/types'
import type { DeviceSettingRecord } from '#shared/ocs/messages'
import { updateSetting } from '#shared/slices/devices'
import { store } from '#shared/store/store'
import { desktopBridge } from '../../bridge'
import { changeGeneral } from './general-setting'

const deviceId = 'bar'
const [USB, MODE, SERVER] = ['General Disable USB A Ports', 'General NTP Mode', 'General NTP Server'] as const

afterEach(() => void vi.restoreAllMocks())

test('a change leaves the rest as the device has it, also where that was taken without an answer', async () => {
  let members: CompoundMember[] = [
    { name: USB, type: 'bool', value: false },
    { name: MODE, type: 'string', value: 'manual' },
    { name: SERVER, type: 'string', value: 'first.example' },
  ]
  const report = () => {
    const setting = { name: 'General', value_compound: members } as DeviceSettingRecord
    store.dispatch(updateSetting({ deviceId, setting }))
    return setting
  }
  report()
  const answers = [true, undefined, true]
  vi.spyOn(desktopBridge, 'sendOCSMessage').mockImplementation(async (message) => {
    const { type, value_compound: written } = message as unknown as { type: string; value_compound: CompoundMember[] }
    if (type === 'GetDeviceSetting') return { type: 'DeviceSetting', deviceId, setting: report() } as never
    members = written
    const status = answers.shift()
    return (status && { type: 'DeviceSettingUpdated', deviceId, settingName: 'General', status }) as never
  })
  await changeGeneral(deviceId, [{ name: SERVER, value: 'second.example' }])
  await changeGeneral(deviceId, [{ name: SERVER, value: 'third.example' }])
  await changeGeneral(deviceId, [{ name: USB, value: true }])
  expect(members.map(({ value }) => value)).toEqual(['manual', 'third.example', true])
})
