import type { CompoundMember, Outgoing } from '#shared/ocs/messages'
import type { Device } from '../device'
import type { Engine } from '../engine'
import type { Setting } from '../settings/setting'
import { Refused, store } from '../settings/write'
import { describeConfiguration } from './configuration'
import { rules } from './rules'

/** The types that clients may name with a value. They needn't be those of the setting, as the page sends some enums as strings. */
const valueTypes = ['bool', 'int', 'string', 'enum', 'binary', 'struct_array']

function checkMember(target: Setting, { name, type }: CompoundMember): void {
  if (!target.members?.some((member) => member.name === name)) throw new Refused(`"${target.name}" has no member "${name}"`)
  if (target.typed && !type) throw new Refused(`"${name}" came without its type`)
  if (type && !valueTypes.includes(type)) throw new Refused(`"${name}" came as ${type}, which is no type`)
}

function keepValue(target: Setting, value: unknown): void {
  if (!target.readOnly && value !== undefined && value !== null) store(target, value)
}

function perform(engine: Engine, device: Device, { name, value, autoMode, value_compound }: Outgoing<'SetDeviceSetting'>): void {
  const target = device.find(name)
  if (!target) throw new Refused(`${device.record.productName} has no setting "${name}"`)
  if (target.readOnly) throw new Refused(`"${name}" can't be changed`)
  const { disabled, statuses } = device.reported(name) ?? target
  if (disabled && statuses?.length) throw new Refused(`"${name}" is locked`)
  for (const member of value_compound ?? []) checkMember(target, member)
  const members = new Map((value_compound ?? []).map((member) => [member.name, member.value]))
  const action = target.members?.find((member) => member.writeOnly && member.name.endsWith(' Action'))
  if (action && !members.get(action.name)) throw new Refused(`"${name}" came without "${action.name}"`)
  const keep = (): void => {
    for (const member of target.members ?? []) keepValue(member, members.get(member.name))
    keepValue(target, value)
    if (target.autoMode !== undefined) target.autoMode = autoMode ?? false
  }
  const rule = rules[name] ?? keep
  rule({ engine, device, value, members, keep })
}

/** Writes a setting, confirms or refuses that, and tells the clients what has changed. */
export function writeSetting(engine: Engine, message: Outgoing<'SetDeviceSetting'>): void {
  const { deviceId, name: settingName } = message
  const reply = (errorDesc = ''): void =>
    engine.send({ type: 'DeviceSettingUpdated', deviceId, settingName, status: errorDesc === '', errorDesc })
  const carryOut = (wanted = message, answer = reply): void => {
    const device = engine.device(deviceId)
    if (!device?.record.attached) return answer('The device is not connected')
    const changes = device.watch()
    const restore = device.remember()
    try {
      perform(engine, device, wanted)
      describeConfiguration(device)
      answer()
    } catch (error) {
      // Takes back what the refused or failed write has already changed.
      restore()
      if (!(error instanceof Refused)) engine.journal.misfits.push({ text: settingName, reason: String(error) })
      answer((error as Error).message)
    }
    engine.report(device, changes(settingName))
  }

  const plan = engine.replies.get(deviceId, settingName)
  const { takesMs } = engine.device(deviceId)?.find(settingName) ?? {}
  if (plan === undefined && takesMs) engine.later(takesMs, carryOut)
  else if (plan === undefined) carryOut()
  else if (plan === 'missing') return
  else if (plan === 'held') engine.replies.hold(() => writeSetting(engine, message))
  else if (plan === 'unconfirmed') carryOut(message, () => {})
  else if ('refused' in plan) reply(plan.refused)
  else if ('lateMs' in plan) engine.later(plan.lateMs, carryOut)
  else if ('reportedAfterMs' in plan) {
    reply()
    engine.later(plan.reportedAfterMs, () => carryOut(message, () => {}))
  } else carryOut({ ...message, value: plan.accepted as Outgoing<'SetDeviceSetting'>['value'] })
}
