import { useEffect, useState } from 'react'
import {
  DEVICE_SETTING_PRESENTER_TRACKING_FRAME_CAPTURE,
  DEVICE_SETTING_PRESENTER_TRACKING_SINGLE_FRAME,
} from '#shared/constants/device-settings'
import { selectMemoizedDeviceSetting } from '#shared/device-settings/selectors'
import { readText } from '#shared/device-settings/values'
import { getDeviceSetting } from '#shared/ocs/requests'
import { useAppSelector } from '../../state'
import { ANSWER_WAIT_MS } from './useAskedSettings'

/** What the camera sees, asked for now: an earlier picture shows a room that may have changed. */
export function useStill(deviceId: string) {
  const newest = useAppSelector((state) => {
    const setting = selectMemoizedDeviceSetting(state, deviceId, DEVICE_SETTING_PRESENTER_TRACKING_SINGLE_FRAME)
    return setting && readText(setting)
  })
  const [earlier, setEarlier] = useState(newest)
  const [requests, setRequests] = useState(0)
  const [isOverdue, setOverdue] = useState(false)

  useEffect(() => {
    // Asking for this setting is what makes the camera take a picture.
    getDeviceSetting(deviceId, DEVICE_SETTING_PRESENTER_TRACKING_FRAME_CAPTURE)
    const timer = setTimeout(() => setOverdue(true), ANSWER_WAIT_MS)
    return () => clearTimeout(timer)
  }, [deviceId, requests])

  return {
    /** A JPEG in base64. */
    still: newest === earlier ? undefined : newest,
    isOverdue,
    refresh() {
      setEarlier(newest)
      setOverdue(false)
      setRequests(requests + 1)
    },
  }
}
