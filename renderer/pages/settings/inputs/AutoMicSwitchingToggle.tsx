import type { SettingInputProps } from '../../../components/Setting/input'
import { ToggleInput } from '../../../components/Setting/ToggleInput'
import { useDeviceId } from '../../../devices/device-id'
import { selectHasMicrophone } from '../../../devices/external-microphone'
import { useAppSelector } from '../../../state'

/** The switch for changing microphones automatically. Locked while there is no external one. */
export function AutoMicSwitchingToggle(props: SettingInputProps<boolean>) {
  const deviceId = useDeviceId()
  const hasMicrophone = useAppSelector((state) => selectHasMicrophone(state, deviceId))
  return <ToggleInput {...props} disabled={props.disabled || !hasMicrophone} />
}
