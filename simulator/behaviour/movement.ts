import type { Outgoing } from '#shared/ocs/messages'
import type { Engine } from '../engine'
import { toRecord } from '../settings/setting'

/** Moves a control by `value` every `rate` milliseconds until the client stops it or goes away. */
export function slew(engine: Engine, { deviceId, settingName, value, rate, active }: Outgoing<'SlewDeviceSetting'>): void {
  const device = engine.device(deviceId)
  const control = device?.find(settingName)
  const reply = (status: boolean, errorDesc = ''): void =>
    engine.send({
      type: 'DeviceSettingSlewUpdated',
      deviceId,
      settingName,
      value: control?.value as number | undefined,
      status,
      errorDesc,
    })
  const plan = engine.replies.get(deviceId, settingName)
  if (plan === 'missing') return
  if (typeof plan === 'object' && 'refused' in plan) return reply(false, plan.refused)
  if (!device?.record.attached || !control?.range) return reply(false, `"${settingName}" can't be moved`)

  const { min, max } = control.range
  const step = (): void => {
    control.value = Math.min(max, Math.max(min, (control.value as number) + value))
  }
  const key = `${deviceId}/${settingName}`
  const stop = engine.movements.get(key)
  stop?.()
  engine.movements.delete(key)
  if (active) {
    if (!stop) step()
    engine.movements.set(key, engine.every(Math.max(rate, 10), step))
  } else if (stop) {
    engine.report(device, { settings: [toRecord(control)] })
  }
  reply(true)
}
