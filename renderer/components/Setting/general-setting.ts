import {
  DEVICE_SETTING_GENERAL,
  DEVICE_SETTING_GENERAL_DISABLE_USB_A_PORTS,
  DEVICE_SETTING_GENERAL_NTP_MODE,
  DEVICE_SETTING_GENERAL_NTP_SERVER,
} from '#shared/constants/device-settings'
import type { CompoundMember } from '#shared/device-settings/types'
import { memberOf, readFlag, readText, type SimpleValue } from '#shared/device-settings/values'
import { store } from '#shared/store/store'
import { selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { acceptedValues, keepAccepted, readAfterSilence } from '../../ocs/accepted'
import { isUnanswered, setDeviceSettingCompound, type SettingWriteResult } from '../../ocs/requests'

// Room devices take their USB ports and where they get the time from only together.

const USB = DEVICE_SETTING_GENERAL_DISABLE_USB_A_PORTS
const MEMBERS = [DEVICE_SETTING_GENERAL_NTP_MODE, DEVICE_SETTING_GENERAL_NTP_SERVER, USB]

function reported(deviceId: string, name: string): SimpleValue | undefined {
  const member = memberOf(selectMemoizedDeviceSetting(store.getState(), deviceId, DEVICE_SETTING_GENERAL), name)
  return name === USB ? readFlag(member) : readText(member)
}

async function write(deviceId: string, changes: readonly CompoundMember[]): Promise<SettingWriteResult> {
  const general = selectMemoizedDeviceSetting(store.getState(), deviceId, DEVICE_SETTING_GENERAL)
  const accepted = acceptedValues(deviceId, DEVICE_SETTING_GENERAL)
  const members = MEMBERS.filter((name) => memberOf(general, name)).map((name) => ({
    name,
    type: memberOf(general, name)?.meta?.dataType ?? (name === USB ? 'bool' : 'string'),
    value: changes.find((change) => change.name === name)?.value ?? accepted[name] ?? reported(deviceId, name),
  }))
  const result = await setDeviceSettingCompound(deviceId, DEVICE_SETTING_GENERAL, members)
  if (result.status) {
    const values = Object.fromEntries(members.map(({ name, value }) => [name, value as SimpleValue]))
    keepAccepted(deviceId, DEVICE_SETTING_GENERAL, values, (kept) =>
      Object.entries(kept).every(([name, value]) => reported(deviceId, name) === value),
    )
  }
  return result
}

/** By device: ends once it is known what became of the write before. */
const turns = new Map<string, Promise<void>>()

/** Changes some of it, and leaves the rest as the device has accepted it by then. */
export function changeGeneral(deviceId: string, changes: readonly CompoundMember[]): Promise<SettingWriteResult> {
  const result = (turns.get(deviceId) ?? Promise.resolve()).then(() => write(deviceId, changes))
  const settle = async () => {
    if (isUnanswered(await result)) await readAfterSilence(deviceId, DEVICE_SETTING_GENERAL)
  }
  turns.set(
    deviceId,
    settle().catch(() => {}),
  )
  return result
}
