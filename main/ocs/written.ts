import { readText } from '#shared/device-settings/values'
import type { DeviceSettingMeta, DeviceSettingRecord, Outgoing } from '#shared/ocs/messages'

/** Devices call the same value true or 1, and write choices in a case of their own. */
const normalize = (value: unknown): string => {
  const text = String(value).toLowerCase()
  return text === 'true' ? '1' : text === 'false' ? '0' : text
}

/** Whether a setting, as the device reports it, holds what was written; nothing where it tells none of that. */
export function holdsWhatWasWritten(
  reported: DeviceSettingRecord,
  { value, value_compound }: Outgoing<'SetDeviceSetting'>,
): boolean | undefined {
  const members = (value_compound ?? []).map(
    (sent) => [sent.value, reported.value_compound?.find(({ name }) => name === sent.name)] as const,
  )
  const held = [[value, reported] as const, ...members].flatMap(([sent, now]) => {
    const told = readText(now)
    const isSecret = now !== undefined && /password/i.test(now.name)
    return sent == null || told === undefined || isSecret ? [] : normalize(told) === normalize(sent)
  })
  return held.length > 0 ? held.every(Boolean) : undefined
}

/** Whether the device tells at least one of the values that are written. */
export function tellsWhatIsWritten({ visible, compound }: DeviceSettingMeta, { value_compound }: Outgoing<'SetDeviceSetting'>): boolean {
  if (!visible || !value_compound) return visible === true
  const told = (compound ?? []).filter((member) => member.is_readable && !member.is_action && !/password/i.test(member.name))
  return value_compound.some((sent) => told.some(({ name }) => name === sent.name))
}
