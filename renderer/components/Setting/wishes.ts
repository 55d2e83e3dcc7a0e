import { useMemo, useSyncExternalStore } from 'react'
import type { CompoundMember, SettingValue, UiSetting } from '#shared/device-settings/types'
import type { SimpleValue } from '#shared/device-settings/values'
import { log } from '#shared/log'
import { postNotificationI18n } from '#shared/notifications/toasts'
import { store } from '#shared/store/store'
import { selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { getDeviceSetting, isUnanswered, setDeviceSetting, setDeviceSettingCompound } from '../../ocs/requests'
import { useReportedSetting } from '../../useReportedSetting'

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

interface Wish {
  /** Everything asked for that the device hasn't reported on. */
  shown: SettingChange
  /** What was asked for while an earlier request was running. */
  waiting: SettingChange[]
  /** Tells, once nothing is left to ask for, whether the device took the newest choice. */
  outcome?: Promise<boolean>
}

/** How long an accepted value is shown without a report of the device. */
export const REPORT_WAIT_MS = 3000
/** How long the device may be busy with an action before it reports what has changed. */
const ACTION_WAIT_MS = 10_000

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
export function changeDeviceSetting(deviceId: string, name: string, change: SettingChange): Promise<boolean> {
  const key = keyOf(deviceId, name)
  const wish = wishes.get(key)
  const waiting = enqueue(wish?.waiting ?? [], change)
  const outcome = wish?.outcome ?? Promise.resolve().then(() => fulfil(deviceId, name))
  setWish(key, { shown: merge(wish?.shown, change), waiting, outcome })
  return outcome
}

/** What an input of the setting calls when the user wants another value. */
export const changeHandlers = (deviceId: string, name: string) => ({
  handleSettingChange: (value: SimpleValue | undefined, autoMode?: boolean) =>
    void changeDeviceSetting(deviceId, name, value === undefined ? { autoMode } : { value, autoMode: autoMode ?? false }),
  handleCompoundSettingChange: (members: CompoundMember[]) => void changeDeviceSetting(deviceId, name, { members }),
})

async function fulfil(deviceId: string, name: string): Promise<boolean> {
  const key = keyOf(deviceId, name)
  for (;;) {
    const asked = wishes.get(key)!
    const [next, ...later] = asked.waiting
    setWish(key, { ...asked, waiting: later })
    const before = reportOf(deviceId, name)
    const { status, errorDesc } = await send(deviceId, name, next!)
    const { waiting, shown } = wishes.get(key)!
    if (waiting.length > 0) {
      if (!status) setWish(key, { ...wishes.get(key)!, shown: waiting.reduce(merge) })
      if (!status && next!.isAction) reportFailure(name, errorDesc)
      continue
    }
    if (!status) {
      setWish(key, undefined)
      reportFailure(name, errorDesc)
      // A device that says nothing may have done it all the same.
      if (isUnanswered({ errorDesc })) getDeviceSetting(deviceId, name)
      return false
    }
    const accepted: Wish = { shown, waiting: [] }
    setWish(key, accepted)
    const finish = () => wishes.get(key) === accepted && setWish(key, undefined)
    // What an action has changed may be reported before its answer is here.
    if (next!.isAction) afterReport(deviceId, name, before, ACTION_WAIT_MS, finish)
    else afterReport(deviceId, name, reportOf(deviceId, name), REPORT_WAIT_MS, finish)
    return true
  }
}

const send = (deviceId: string, name: string, { value, autoMode, members }: SettingChange) =>
  members?.length ? setDeviceSettingCompound(deviceId, name, [...members]) : setDeviceSetting(deviceId, name, value, autoMode)

/** Tells the user, once, that a setting kept its value, or that nobody knows. */
export function reportFailure(name: string, errorDesc?: string): void {
  log.error(`Failed to set setting "${name}": ${errorDesc}`)
  postNotificationI18n(isUnanswered({ errorDesc }) ? 'NOTIFICATIONS.DEVICE_NOT_ANSWERING' : 'NOTIFICATIONS.CHANGE_SYSLOG_FAILED', 'error')
}

const reportOf = (deviceId: string, name: string) => selectMemoizedDeviceSetting(store.getState(), deviceId, name)

function afterReport(deviceId: string, name: string, before: UiSetting | undefined, waitMs: number, callback: () => void): void {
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
