import { allDays, parseDaysString } from '#shared/device-settings/power-schedule'
import type { Device } from '../device'
import type { Engine } from '../engine'
import { Refused } from '../settings/write'
import type { Rule } from './rule'

/** Hides or disables the settings of a monitor that have no effect at the moment. */
export function adjustMonitor(device: Device): void {
  if (!device.find('Display Power Scheduler')) return
  // The gains of red, green and blue have an effect only with the preset "Custom RGB".
  device.setting('Display Custom RGB').hidden = device.setting('Display Traditional').value !== 'Custom RGB'
  device.setting('Display Power Scheduler').disabled = !device.setting('Display Scheduler Start Time').value
}

/** The day on which a schedule was written, from which "Today" and "Tomorrow" count. */
const writtenOn = new WeakMap<Device, Date>()

const sameDay = (a: Date, b: Date): boolean => a.toDateString() === b.toDateString()

function isDue(device: Device, now: Date): boolean {
  const value = (name: string): string => String(device.setting(`Display Scheduler ${name}`).value)
  const [, hour = '', minute = '', half = ''] = /^(\d\d):(\d\d)(.M)$/.exec(value('Start Time')) ?? []
  if (!hour || now.getHours() !== (Number(hour) % 12) + (half === 'PM' ? 12 : 0) || now.getMinutes() !== Number(minute)) return false
  const written = writtenOn.get(device) ?? now
  const isWeekend = now.getDay() % 6 === 0
  switch (value('Occurrence')) {
    case 'Everyday':
      return true
    case 'Weekdays':
      return !isWeekend
    case 'Weekends':
      return isWeekend
    case 'Today':
      return sameDay(now, written)
    case 'Tomorrow':
      return sameDay(now, new Date(written.getFullYear(), written.getMonth(), written.getDate() + 1))
    default:
      return parseDaysString(value('Days')).includes(allDays[now.getDay()]!)
  }
}

/** Puts monitors to sleep or switches them off, if they are scheduled for this minute. */
export function obeySchedules(engine: Engine, now: Date): void {
  for (const device of engine.devices) {
    if (device.find('Display Scheduler Enable')?.value !== true || device.record.state !== 'Online' || !isDue(device, now)) continue
    if (device.setting('Display Scheduler Action').value === 'Power Off') engine.detach(device)
    else engine.change(device, () => (device.record.state = 'Offline'))
  }
}

const minuteOf = (time: Date): string => time.toTimeString().slice(0, 5)

/** Looks at the schedules once a minute. */
export function watchClock(engine: Engine): void {
  let last = minuteOf(new Date())
  engine.every(5000, () => {
    const now = new Date()
    if (minuteOf(now) === last) return
    last = minuteOf(now)
    obeySchedules(engine, now)
  })
}

export const monitorRules: Record<string, Rule> = {
  'Display Brightness': ({ device, value, keep }) => {
    keep()
    device.know({ 'Display Power Consumption': `${Math.round(12 + Number(value) * 0.29)} W` })
  },
  'Display Traditional': ({ device, keep }) => {
    keep()
    adjustMonitor(device)
  },
  'Display Custom RGB': ({ device, keep }) => {
    if (device.setting('Display Custom RGB').hidden) throw new Refused('Other colours are chosen')
    keep()
  },
  'Display Camera White Balance': ({ device, members, keep }) => {
    keep()
    if (members.has('Display Camera White Balance Manual') && device.setting('Display Camera White Balance Auto').value === true)
      throw new Refused('The camera balances white by itself')
  },
  'Display Power Scheduler': ({ device, keep }) => {
    keep()
    const value = (name: string): unknown => device.setting(`Display Scheduler ${name}`).value
    if (!value('Start Time')) throw new Refused('The schedule has no time')
    if (value('Occurrence') === 'Custom' && !value('Days')) throw new Refused('The schedule has no day')
    adjustMonitor(device)
    writtenOn.set(device, new Date())
  },
}
