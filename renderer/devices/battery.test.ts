import { expect, it } from 'vitest'
import type { CompoundMember } from '#shared/device-settings/types'
import { translateBaseSetting } from '../device-settings/model'
import { extractBatteryChargeInfo, getChargeState } from './battery'

const battery = (members: Record<string, number | boolean | string>) =>
  translateBaseSetting({
    name: 'Battery Info',
    value_compound: Object.entries(members).map(([name, value]): CompoundMember => {
      if (typeof value === 'number') return { name, value_int: value }
      return typeof value === 'boolean' ? { name, value_bool: value } : { name, value_enum: value }
    }),
  })

it.each([
  [{ Level: 3, 'Num Levels': 5, Charging: true }, 60, true],
  [{ Level: 80, State: ' CHARGING ' }, 80, true],
  [{ Level: 4, 'Num Levels': 0, State: 'Charging Complete' }, 4, true],
  [{ 'Num Levels': 5, State: 'Not Charging' }, undefined, false],
  [{ Level: 1, State: 'Discharging' }, 1, false],
  [{ Level: 1, State: 'Charging', Charging: false }, 1, false],
])('reads the charge, and whether the battery is charging, from %j', (members, chargeLevelPercentage, isCharging) => {
  expect(getChargeState(battery(members))).toEqual({ chargeLevelPercentage, isCharging })
})

it('counts an offline earbud as charging in its case while the other one is online', () => {
  const right = battery({ Level: 50, Charging: false })
  const info = extractBatteryChargeInfo(undefined, right, undefined, { leftEarbud: 'Offline', rightEarbud: 'Online' })
  expect(info).toMatchObject({ isChargingLeft: true, chargeLevelLeft: undefined, isChargingRight: false, chargeLevelRight: 50 })

  const bothGone = { leftEarbud: 'Offline', rightEarbud: 'Offline' }
  expect(extractBatteryChargeInfo(undefined, right, undefined, bothGone)?.isChargingLeft).toBeUndefined()
})
