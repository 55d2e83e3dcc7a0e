import { useCallback, useEffect, useState } from 'react'
import { shallowEqual } from 'react-redux'
import { selectMemoizedDeviceSetting } from '#shared/device-settings/selectors'
import { readText } from '#shared/device-settings/values'
import { getDeviceSetting } from '#shared/ocs/requests'
import { useAppSelector } from '../../state'

export interface FramingModalProps {
  id: string
  deviceId: string
  closeModal: () => void
}

/** How long a camera may take to answer. */
export const ANSWER_WAIT_MS = 10_000

/** Asks a device for its settings. They are ready once it has told them all, or clearly won't. */
export function useAskedSettings(deviceId: string, names: readonly string[]) {
  const texts = useAppSelector((state) => {
    const settings = names.map((name) => selectMemoizedDeviceSetting(state, deviceId, name))
    return settings.map((setting) => setting && readText(setting))
  }, shallowEqual)
  const [isOverdue, setOverdue] = useState(false)

  const ask = useCallback(() => {
    for (const name of names) getDeviceSetting(deviceId, name)
  }, [deviceId, names])
  useEffect(() => {
    ask()
    const timer = setTimeout(() => setOverdue(true), ANSWER_WAIT_MS)
    return () => clearTimeout(timer)
  }, [ask])

  return {
    /** Those that the device has told, by their names. */
    reported: Object.fromEntries(names.map((name, place) => [name, texts[place]]).filter(([, text]) => text !== undefined)) as Partial<
      Record<string, string>
    >,
    isReady: isOverdue || !texts.includes(undefined),
    ask,
  }
}
