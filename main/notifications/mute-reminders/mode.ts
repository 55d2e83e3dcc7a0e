import {
  DEVICE_SETTING_MUTE_REMINDER_COMPOUND,
  DEVICE_SETTING_MUTE_REMINDER_COMPOUND_INTERVAL,
  DEVICE_SETTING_MUTE_REMINDER_COMPOUND_OPERATION_WHEN_TIMED,
  DEVICE_SETTING_MUTE_REMINDER_COMPOUND_OPERATION_WHEN_VOICE_ACTIVATED,
  DEVICE_SETTING_MUTE_REMINDER_COMPOUND_TRIGGER,
  MUTE_REMINDER_OPERATION_ON_SCREEN,
  MUTE_REMINDER_OPERATION_ON_SCREEN_AND_AUDIBLE,
  MUTE_REMINDER_TRIGGER_TIME_BASED,
  MUTE_REMINDER_TRIGGER_VOICE_ACTIVATED,
} from '#shared/constants/device-settings'
import { readText } from '#shared/device-settings/values'
import type { DeviceSettingRecord } from '#shared/slices/devices'

/** When, and how, the user of a device wants to be reminded that it is muted. */
export interface MuteReminderMode {
  trigger?: string
  operationWhenTimed?: string
  operationWhenVoiceActivated?: string
  /** The time between two reminders. With 0 there is only one reminder. */
  intervalMinutes: number
}

export function getMuteReminderCompoundValues({ name, value_compound }: DeviceSettingRecord): MuteReminderMode {
  if (name !== DEVICE_SETTING_MUTE_REMINDER_COMPOUND) {
    throw new Error(`Invalid setting passed to getMuteReminderCompoundValues got ${name}`)
  }
  const valueOf = (member: string) => readText(value_compound?.find((one) => one.name === member))
  const interval = valueOf(DEVICE_SETTING_MUTE_REMINDER_COMPOUND_INTERVAL)
  return {
    trigger: valueOf(DEVICE_SETTING_MUTE_REMINDER_COMPOUND_TRIGGER),
    operationWhenTimed: valueOf(DEVICE_SETTING_MUTE_REMINDER_COMPOUND_OPERATION_WHEN_TIMED),
    operationWhenVoiceActivated: valueOf(DEVICE_SETTING_MUTE_REMINDER_COMPOUND_OPERATION_WHEN_VOICE_ACTIVATED),
    // The device sends a text like "5 minutes", or "Off".
    intervalMinutes: interval?.toLowerCase() === 'off' ? 0 : Number(interval?.match(/\d+/)?.[0] ?? 1),
  }
}

const onScreen: (string | undefined)[] = [MUTE_REMINDER_OPERATION_ON_SCREEN, MUTE_REMINDER_OPERATION_ON_SCREEN_AND_AUDIBLE]

export const isTimed = ({ trigger, operationWhenTimed }: MuteReminderMode): boolean =>
  trigger === MUTE_REMINDER_TRIGGER_TIME_BASED && onScreen.includes(operationWhenTimed)

/** Whether Quorra shows the reminders. If not, the device itself speaks or beeps, or there are none. */
export const isVisual = (mode: MuteReminderMode): boolean =>
  isTimed(mode) || (mode.trigger === MUTE_REMINDER_TRIGGER_VOICE_ACTIVATED && onScreen.includes(mode.operationWhenVoiceActivated))
