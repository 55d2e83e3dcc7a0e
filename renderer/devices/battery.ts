import {
  DEVICE_SETTING_BATTERY_CHARGE_STATE,
  DEVICE_SETTING_BATTERY_CHARGING,
  DEVICE_SETTING_BATTERY_LEVEL,
  DEVICE_SETTING_BATTERY_NUM_LEVELS,
} from '#shared/constants/device-settings'
import type { UiSetting } from '#shared/device-settings/types'
import { memberOf, readFlag, readNumber, readText } from '#shared/device-settings/values'
import type { DeviceRecord } from '#shared/slices/devices'

/** The main battery, and those of the earbuds. What the device doesn't say is absent. */
export interface BatteryChargeInfo {
  chargeLevelPercentage?: number
  isCharging?: boolean
  chargeLevelLeft?: number
  isChargingLeft?: boolean
  chargeLevelRight?: number
  isChargingRight?: boolean
}

type ChargeState = Pick<BatteryChargeInfo, 'chargeLevelPercentage' | 'isCharging'>

/** "Charging" and "Charging Complete" count, "Not Charging" and "Discharging" don't. */
function meansCharging(state: string): boolean {
  const words = state.trim().toLowerCase()
  return words.startsWith('charging') && !words.includes('not') && !words.includes('dis')
}

export function getChargeState(battery: UiSetting | undefined): ChargeState | undefined {
  if (!battery?.valueCompound.length) return undefined
  const member = (name: string) => memberOf(battery, name)
  const level = readNumber(member(DEVICE_SETTING_BATTERY_LEVEL))
  const levels = readNumber(member(DEVICE_SETTING_BATTERY_NUM_LEVELS))
  const state = readText(member(DEVICE_SETTING_BATTERY_CHARGE_STATE))
  return {
    chargeLevelPercentage: level !== undefined && levels ? (level / levels) * 100 : level,
    isCharging: readFlag(member(DEVICE_SETTING_BATTERY_CHARGING)) ?? (state === undefined ? undefined : meansCharging(state)),
  }
}

type EarbudStates = DeviceRecord['multiComponentState']

export function extractBatteryChargeInfo(
  main: UiSetting | undefined,
  right: UiSetting | undefined,
  left: UiSetting | undefined,
  earbuds: EarbudStates,
): BatteryChargeInfo | null {
  if (!main && !right && !left) return null
  const rightState = getChargeState(right)
  const leftState = getChargeState(left)

  // An earbud that is offline while the other one is online lies in the charge case.
  const isOneOnline = earbuds?.leftEarbud === 'Online' || earbuds?.rightEarbud === 'Online'
  const isCharging = (charge: ChargeState | undefined, earbud: string | undefined) =>
    charge ? charge.isCharging : (isOneOnline && earbud === 'Offline') || undefined

  return {
    ...getChargeState(main),
    chargeLevelRight: rightState?.chargeLevelPercentage,
    isChargingRight: isCharging(rightState, earbuds?.rightEarbud),
    chargeLevelLeft: leftState?.chargeLevelPercentage,
    isChargingLeft: isCharging(leftState, earbuds?.leftEarbud),
  }
}
