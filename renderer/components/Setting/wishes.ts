import { useMemo, useSyncExternalStore } from 'react'
import {
  DEVICE_SETTING_CUSTOM_DEVICE_NAME,
  DEVICE_SETTING_GENERAL,
  DEVICE_SETTING_GENERAL_DEVICE_NAME,
  DEVICE_SETTING_WIFI,
  DEVICE_SETTING_WIFI_STATUS_ENABLE,
} from '#shared/constants/device-settings'
import type { CompoundMember, SettingValue, UiSetting } from '#shared/device-settings/types'
import { memberOf, readFlag, type SimpleValue } from '#shared/device-settings/values'
import { log } from '#shared/log'
import { postNotificationI18n } from '#shared/notifications/toasts'
import { type RootState, store } from '#shared/store/store'
import { selectMemoizedDeviceSetting, selectWifiStatusSetting } from '../../device-settings/selectors'
import { useReportedSetting } from '../../device-settings/useReportedSetting'
import { selectDevice, selectIsConnected } from '../../devices/selectors'
import { isUnanswered, setDeviceSetting, setDeviceSettingCompound } from '../../ocs/requests'
import { changeGeneral } from './general-setting'

// A device needs a moment to take a new value. Until it has reported what became of it, the page shows what the user
// asked for, wherever the setting appears.

/** What the user asks of a setting. What is left out stays as it is. */
export interface SettingChange {
  value?: SimpleValue
  autoMode?: boolean
  members?: readonly CompoundMember[]
  /** Something to do, not a state to be in: each one is sent, whatever follows it. */
  isAction?: boolean
}

/** Whether the device took a change; undefined when it didn't say. */
type Outcome = boolean | undefined

interface Wish {
  /** Everything asked for that the device hasn't reported on. */
  shown: SettingChange
  /** What was asked for while an earlier request was running. */
  waiting: SettingChange[]
  /** Tells, once nothing is left to ask for, whether the device took the newest choice. */
  outcome?: Promise<Outcome>
}

/** How long an accepted value is shown without a report of the device. */
const REPORT_WAIT_MS = 3000
/** The same for an action, which keeps the device busy, and for what shows in something else. */
const LATE_REPORT_WAIT_MS = 10_000

const wishes = new Map<string, Wish>()
const viewers = new Set<() => void>()

const keyOf = (deviceId: string, name: string) => `${deviceId}\n${name}`

function setWish(key: string, wish: Wish | undefined): void {
  if (wish) wishes.set(key, wish)
  else wishes.delete(key)
  for (const view of viewers) view()
}

function subscribe(view: () => void) {
  viewers.add(view)
  return () => viewers.delete(view)
}

function merge(earlier: SettingChange = {}, later: SettingChange): SettingChange {
  const members = later.members ?? []
  const kept = (earlier.members ?? []).filter(({ name }) => !members.some((member) => member.name === name))
  return { ...earlier, ...later, members: [...kept, ...members] }
}

/** Only the newest choice is worth sending. */
function enqueue(waiting: SettingChange[], change: SettingChange): SettingChange[] {
  const last = waiting.at(-1)
  return !last || last.isAction || change.isAction ? [...waiting, change] : [...waiting.slice(0, -1), merge(last, change)]
}

/**
 * Asks a device for a change. One request for a setting runs at a time, and only the newest choice follows it. A refusal
 * or silence brings the reported value back and is told to the user. Answers whether the device took the change.
 */
export function changeDeviceSetting(deviceId: string, name: string, change: SettingChange): Promise<Outcome> {
  const key = keyOf(deviceId, name)
  const wish = wishes.get(key)
  const waiting = enqueue(wish?.waiting ?? [], change)
  const outcome = wish?.outcome ?? Promise.resolve().then(() => fulfil(deviceId, name))
  setWish(key, { shown: merge(wish?.shown, change), waiting, outcome })
  return outcome
}

/** What an input of the setting calls when the user wants another value. */
export const changeHandlers = (deviceId: string, name: string, isAction = false) => ({
  handleSettingChange: (value: SimpleValue | undefined, autoMode?: boolean) =>
    void changeDeviceSetting(deviceId, name, value === undefined ? { autoMode } : { value, autoMode: autoMode ?? false, isAction }),
  handleCompoundSettingChange: (members: CompoundMember[]) => void changeDeviceSetting(deviceId, name, { members }),
})

/** Tells in the end whether the device has been away meanwhile. */
function watchAbsence(deviceId: string): () => boolean {
  let wasAway = false
  const unsubscribe = store.subscribe(() => void (wasAway ||= !selectIsConnected(store.getState(), deviceId)))
  return () => {
    unsubscribe()
    return wasAway
  }
}

async function fulfil(deviceId: string, name: string): Promise<Outcome> {
  const key = keyOf(deviceId, name)
  for (;;) {
    const asked = wishes.get(key)!
    const [next, ...later] = asked.waiting
    setWish(key, { ...asked, waiting: later })
    const before = reportOf(deviceId, name)
    const wasAway = watchAbsence(deviceId)
    const { status, errorDesc } = await send(deviceId, name, next!)
    // An action may take the device away before its answer is out. Nobody is to blame for that.
    const isExcused = wasAway() && next!.isAction && isUnanswered({ errorDesc })
    const tellFailure = () => isExcused || reportFailure(name, errorDesc, next!.isAction)
    const { waiting, shown } = wishes.get(key)!
    if (waiting.length > 0) {
      if (!status) setWish(key, { ...wishes.get(key)!, shown: waiting.reduce(merge) })
      if (!status && next!.isAction) tellFailure()
      continue
    }
    if (!status) {
      setWish(key, undefined)
      tellFailure()
      return isUnanswered({ errorDesc }) ? undefined : false
    }
    const accepted: Wish = { shown, waiting: [] }
    setWish(key, accepted)
    const finish = () => wishes.get(key) === accepted && setWish(key, undefined)
    // What an action has changed may be reported before its answer is here.
    if (next!.isAction) afterReport(deviceId, name, before, LATE_REPORT_WAIT_MS, finish)
    else afterReport(deviceId, name, reportOf(deviceId, name), SHOWN_BY[name] ? LATE_REPORT_WAIT_MS : REPORT_WAIT_MS, finish)
    return true
  }
}

function send(deviceId: string, name: string, { value, autoMode, members = [] }: SettingChange) {
  if (members.length === 0) return setDeviceSetting(deviceId, name, value, autoMode)
  return name === DEVICE_SETTING_GENERAL ? changeGeneral(deviceId, members) : setDeviceSettingCompound(deviceId, name, [...members])
}

/** Tells the user, once, that a setting kept its value or an action wasn't done, or that nobody knows. */
export function reportFailure(name: string, errorDesc?: string, isAction = false): void {
  log.error(`Failed to set setting "${name}": ${errorDesc}`)
  const refusal = isAction ? 'GENERAL_MESSAGE_OPERATION_FAILED' : 'NOTIFICATIONS.CHANGE_SYSLOG_FAILED'
  postNotificationI18n(isUnanswered({ errorDesc }) ? 'NOTIFICATIONS.DEVICE_NOT_ANSWERING' : refusal, 'error')
}

const nameOf = (state: RootState, deviceId: string) => selectDevice(state, deviceId)?.productName

/** Settings that show in something else, which the device reports later than their own value. */
const SHOWN_BY: Partial<Record<string, (state: RootState, deviceId: string) => unknown>> = {
  [DEVICE_SETTING_CUSTOM_DEVICE_NAME]: nameOf,
  [DEVICE_SETTING_GENERAL_DEVICE_NAME]: nameOf,
  [DEVICE_SETTING_WIFI]: (state, deviceId) =>
    readFlag(memberOf(selectWifiStatusSetting(state, deviceId), DEVICE_SETTING_WIFI_STATUS_ENABLE)),
}

const reportOf = (deviceId: string, name: string): unknown =>
  (SHOWN_BY[name] ?? ((state) => selectMemoizedDeviceSetting(state, deviceId, name)))(store.getState(), deviceId)

function afterReport(deviceId: string, name: string, before: unknown, waitMs: number, callback: () => void): void {
  const finish = () => {
    clearTimeout(timer)
    unsubscribe()
    callback()
  }
  const finishWhenReported = () => reportOf(deviceId, name) !== before && finish()
  const timer = setTimeout(finish, waitMs)
  const unsubscribe = store.subscribe(finishWhenReported)
  finishWhenReported()
}

const withValue = (setting: UiSetting, value: SettingValue | null | undefined): UiSetting => ({
  ...setting,
  value: value ?? undefined,
  valueBool: undefined,
  valueInt: undefined,
  valueString: undefined,
  valueEnum: undefined,
})

/** The setting with what was asked for in place of what was reported. */
function withWish(setting: UiSetting, { value, autoMode, members = [] }: SettingChange): UiSetting {
  return {
    ...(value === undefined ? setting : withValue(setting, value)),
    autoMode: autoMode ?? setting.autoMode,
    valueCompound: setting.valueCompound.map((member) => {
      const asked = members.find(({ name }) => name === member.id)
      return asked ? withValue(member, asked.value) : member
    }),
  }
}

/** What was asked of a setting and the device hasn't reported on yet. */
export const useWish = (deviceId: string | null, name: string): SettingChange | undefined =>
  useSyncExternalStore(subscribe, () => wishes.get(keyOf(deviceId ?? '', name))?.shown)

/** The reported setting with the values to show. */
export function useWished<Setting extends UiSetting | undefined>(deviceId: string | null, name: string, reported: Setting) {
  const wish = useWish(deviceId, name)
  return useMemo(() => (reported && wish ? withWish(reported, wish) : reported), [reported, wish])
}

/** A device's setting with the values to show. */
export const useDeviceSetting = (deviceId: string | null, name: string): UiSetting | undefined =>
  useWished(deviceId, name, useReportedSetting(deviceId, name))
