import { useCallback, useEffect, useState } from 'react'
import { shallowEqual } from 'react-redux'
import { readText } from '#shared/device-settings/values'
import { selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { readDeviceSetting } from '../../ocs/requests'
import { useAppSelector } from '../../state'

export interface FramingModalProps {
  id: string
  deviceId: string
  onClose: () => void
}

/** The texts of a device's settings, in the order of their names. */
const useSettingTexts = (deviceId: string, names: readonly string[]) =>
  useAppSelector(
    (state) =>
      names.map((name) => {
        const setting = selectMemoizedDeviceSetting(state, deviceId, name)
        return readText(setting)
      }),
    shallowEqual,
  )

/** Settings that a device tells only when it is asked. They are ready once it has told them all, or clearly won't. */
export function useAskedSettings(deviceId: string, names: readonly string[]) {
  const texts = useSettingTexts(deviceId, names)
  const [isReady, setReady] = useState(false)
  const ask = useCallback(() => Promise.all(names.map((name) => readDeviceSetting(deviceId, name))), [deviceId, names])
  useEffect(() => void ask().then(() => setReady(true)), [ask])

  const told = names.map((name, place) => [name, texts[place]]).filter(([, text]) => text !== undefined)
  return { reported: Object.fromEntries(told) as Partial<Record<string, string>>, isReady, ask }
}
