import { useAppSelector } from '../../../state'
import { selectHasMicrophone } from '../external-microphone'
import { useDeviceId } from '../device-id'
import type { SettingInputProps } from '../input'
import { ToggleInput } from './ToggleInput'

/** Needs an external microphone to switch to. The device's page keeps asking whether there is one. */
export function AutoMicSwitchingToggle(props: SettingInputProps<boolean>) {
  const deviceId = useDeviceId()
  const hasMicrophone = useAppSelector((state) => selectHasMicrophone(state, deviceId))
  return <ToggleInput {...props} disabled={props.disabled || !hasMicrophone} />
}
