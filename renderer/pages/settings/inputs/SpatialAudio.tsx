import {
  DEVICE_SETTING_SPATIAL_AUDIO_ENABLE,
  DEVICE_SETTING_SPATIAL_AUDIO_RECENTER_ENABLE,
  DEVICE_SETTING_SPATIAL_AUDIO_SCENE_ID,
} from '#shared/constants/device-settings'
import type { CompoundMember } from '#shared/device-settings/types'
import { memberOf, readFlag, readText } from '#shared/device-settings/values'
import type { SettingInputProps } from '../../../components/Setting/input'
import { ToggleInput } from '../../../components/Setting/ToggleInput'

/** Switches spatial audio. On some devices that is a compound setting, whose members have to be sent together. */
export function SpatialAudio(props: SettingInputProps<boolean>) {
  const { setting, compoundChangeCallback } = props
  const member = (id: string) => memberOf(setting, id)
  const enable = member(DEVICE_SETTING_SPATIAL_AUDIO_ENABLE)
  if (!enable) return <ToggleInput {...props} />

  function change(value: boolean | undefined) {
    const recenter = member(DEVICE_SETTING_SPATIAL_AUDIO_RECENTER_ENABLE)
    const scene = member(DEVICE_SETTING_SPATIAL_AUDIO_SCENE_ID)
    const members: CompoundMember[] = [{ name: DEVICE_SETTING_SPATIAL_AUDIO_ENABLE, type: 'bool', value }]
    if (recenter) members.push({ name: recenter.id, type: 'bool', value: readFlag(recenter) })
    if (scene) members.push({ name: scene.id, type: 'enum', value: readText(scene) })
    compoundChangeCallback(members)
  }
  return <ToggleInput {...props} internalState={readFlag(enable)} changeCallback={change} />
}
