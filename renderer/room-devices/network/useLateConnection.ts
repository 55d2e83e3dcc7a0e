import { useEffect, useState } from 'react'
import { postNotificationI18n } from '#shared/notifications/toasts'
import { usePolledSetting } from '../../device-settings/usePolledSetting'

const STATUS_EVERY_MS = 5000

interface LateConnection {
  /** The setting that tells how the device is connected. */
  statusName: string
  /** The device was told what to do, and has got nowhere as long as anybody waits. */
  isAwaited: boolean
  isConnected: boolean
  success: string
  onConnected: () => void
}

/** A network that takes longer than anybody waits may still let the device in. */
export function useLateConnection(deviceId: string, { statusName, isAwaited, isConnected, success, onConnected }: LateConnection): void {
  usePolledSetting(deviceId, statusName, STATUS_EVERY_MS, isAwaited)
  // What the device said before it was told anything proves nothing, should it have kept silent since.
  const [wasOut, setWasOut] = useState(false)
  if (isAwaited && !isConnected && !wasOut) setWasOut(true)
  const hasConnected = isAwaited && isConnected && wasOut
  useEffect(() => {
    if (!hasConnected) return
    postNotificationI18n(success, 'success')
    onConnected()
  }, [hasConnected, success, onConnected])
}
