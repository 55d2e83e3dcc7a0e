// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { desktopBridge } from '../../bridge'
import { isUnanswered } from '../../ocs/requests'
import { changePassword } from './change-password'

interface Write {
  name: string
  value?: string
  value_compound?: { value: string }[]
}

/** What becomes of a change: answered, made without an answer, or lost on the way. */
type Change = 'answered' | 'silent' | 'lost'

/** A device that knows its password, and the function that tells it. */
function simulateDevice(password: string, change: Change) {
  vi.spyOn(desktopBridge, 'sendOCSMessage').mockImplementation(async (message) => {
    const { name: settingName, value, value_compound: members } = message as unknown as Write
    const status = (value ?? members?.[0]?.value) === password
    if (members && status && change !== 'lost') password = members[1]!.value
    return members && change !== 'answered' ? undefined : { type: 'DeviceSettingUpdated', deviceId: 'd', settingName, status }
  })
  return () => password
}

test.each<[string, Change, { has: string; current: string; wanted: string }, string, string]>([
  ['the current one is right', 'answered', { has: 'old', current: 'old', wanted: 'new' }, 'taken', 'new'],
  ['the current one is wrong', 'answered', { has: 'old', current: 'odd', wanted: 'new' }, 'CURRENT_PASSWORD_ERROR', 'old'],
  ['both are the same', 'answered', { has: 'old', current: 'old', wanted: 'old' }, 'SAME_PASSWORD_ERROR', 'old'],
  ['the answer gets lost', 'silent', { has: 'old', current: 'old', wanted: 'new' }, 'taken', 'new'],
  ['the change gets lost', 'lost', { has: 'old', current: 'old', wanted: 'new' }, 'unanswered', 'old'],
  ['an earlier attempt has come through', 'answered', { has: 'new', current: 'old', wanted: 'new' }, 'taken', 'new'],
])('a password is changed: %s', async (_, change, { has, current, wanted }, outcome, password) => {
  const passwordNow = simulateDevice(has, change)
  const answer = await changePassword('d', current, { password: wanted, repeated: wanted, useWeak: true })
  const told = answer.status ? 'taken' : isUnanswered(answer) ? 'unanswered' : answer.failure?.split('.').at(-1)
  expect([told, passwordNow()]).toEqual([outcome, password])
})
