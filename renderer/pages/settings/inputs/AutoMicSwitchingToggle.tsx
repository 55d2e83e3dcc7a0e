import { useEffect } from 'react'
import { DEVICE_SETTING_DEVICE_INFO, DEVICE_SETTING_DEVICE_INFO_MICPOD } from '#shared/constants/device-settings'
import { selectDeviceHasSetting, selectDeviceInfoSetting } from '#shared/device-settings/selectors'
import { getDeviceSetting } from '#shared/ocs/requests'
import { useAppSelector } from '../../../state'
import { useDeviceId } from '../device-id'
import type { SettingInputProps } from '../input'
import { ToggleInput } from './ToggleInput'

const POLL_MS = 10_000

/** Devices don't tell when an external microphone comes or goes. */
function useHasExternalMicrophone(): boolean {
  const deviceId = useDeviceId()
  const canTell = useAppSelector((state) => selectDeviceHasSetting(state, deviceId, DEVICE_SETTING_DEVICE_INFO))
  useEffect(() => {
    if (!deviceId || !canTell) return
    const timer = setInterval(() => getDeviceSetting(deviceId, DEVICE_SETTING_DEVICE_INFO), POLL_MS)
    return () => clearInterval(timer)
  }, [deviceId, canTell])

  return useAppSelector((state) => {
    const members = selectDeviceInfoSetting(state, deviceId)?.valueCompound
    return members?.find(({ id }) => id === DEVICE_SETTING_DEVICE_INFO_MICPOD)?.value === 'connected'
  })
}

export function AutoMicSwitchingToggle(props: SettingInputProps<boolean>) {
  const hasExternalMicrophone = useHasExternalMicrophone()
  return <ToggleInput {...props} disabled={props.disabled || !hasExternalMicrophone} />
}
