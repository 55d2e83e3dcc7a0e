import type { Outgoing } from '#shared/ocs/messages'
import type { Device } from '../device'
import type { Engine } from '../engine'
import type { Setting } from '../settings/setting'
import { Refused, store } from '../settings/write'
import { rules } from './rules'

/** One write that a client asks for, as the rule of its setting sees it. */
export interface Write {
  engine: Engine
  device: Device
  value: unknown
  /** What was written to the members of a compound setting. */
  members: ReadonlyMap<string, unknown>
  /** Takes the written values over, as a setting without a rule does. */
  keep(): void
}

/** What a device does about a write besides, or instead of, remembering the value. */
export type Rule = (write: Write) => void

function keepValue(target: Setting, value: unknown): void {
  // Passwords and actions are used, not remembered.
  if (!target.writeOnly && !target.readOnly && value !== undefined && value !== null) store(target, value)
}

function perform(engine: Engine, device: Device, { name, value, autoMode, value_compound }: Outgoing<'SetDeviceSetting'>): void {
  const target = device.find(name)
  if (!target) throw new Refused(`${device.record.productName} has no setting "${name}"`)
  if (target.readOnly) throw new Refused(`"${name}" can't be changed`)
  if (target.disabled && target.statuses?.length) throw new Refused(`"${name}" is locked`)
  const members = new Map((value_compound ?? []).map((member) => [member.name, member.value]))
  const keep = (): void => {
    for (const [memberName, memberValue] of members) {
      const member = target.members?.find((one) => one.name === memberName)
      if (!member) throw new Refused(`"${name}" has no member "${memberName}"`)
      keepValue(member, memberValue)
    }
    keepValue(target, value)
    if (target.autoMode !== undefined) target.autoMode = autoMode ?? false
  }
  const rule = rules[name] ?? keep
  rule({ engine, device, value, members, keep })
}

/** Writes a setting, confirms or refuses it, and reports everything that changed with it. */
export function writeSetting(engine: Engine, message: Outgoing<'SetDeviceSetting'>): void {
  const { deviceId, name: settingName } = message
  const reply = (errorDesc = ''): void =>
    engine.send({ type: 'DeviceSettingUpdated', deviceId, settingName, status: errorDesc === '', errorDesc })
  const carryOut = (wanted: Outgoing<'SetDeviceSetting'>): void => {
    const device = engine.device(deviceId)
    if (!device?.record.attached) return reply('The device is not connected')
    const changes = device.watch()
    try {
      perform(engine, device, wanted)
      reply()
    } catch (error) {
      // A device survives what it doesn't understand.
      if (!(error instanceof Refused)) engine.journal.misfits.push({ text: settingName, reason: String(error) })
      reply((error as Error).message)
    }
    engine.report(device, changes())
  }

  const plan = engine.replyPlans.get(`${deviceId}/${settingName}`)
  if (plan === undefined) carryOut(message)
  else if (plan === 'missing') return
  else if ('refused' in plan) reply(plan.refused)
  else if ('lateMs' in plan) engine.later(plan.lateMs, () => carryOut(message))
  else carryOut({ ...message, value: plan.accepted as Outgoing<'SetDeviceSetting'>['value'] })
}
