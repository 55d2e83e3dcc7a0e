import { useEffect, useEffectEvent, useRef } from 'react'
import { log } from '#shared/log'
import { getDeviceSettings } from '../../ocs/requests'
import { useAppSelector } from '../../state'

/** Devices that have just come are painted first: hundreds of settings follow the question. */
const HEAD_START_MS = 50

/** Asks for the settings of every device at hand whenever the list of devices changes, and once the service is back. */
export function useSettingsRefresh(): void {
  const devices = useAppSelector((state) => state.devicesReducer.devices)
  const isRegistered = useAppSelector((state) => state.serviceStatusReducer.ocsRegistered)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const ask = useEffectEvent(() => {
    timer.current = undefined
    log.info('Connected devices changed.')
    for (const { deviceId, attached, state } of devices) {
      if (attached && state === 'Online') getDeviceSettings(deviceId)
    }
  })
  // Changes that follow one another closely are asked about once.
  const askSoon = useEffectEvent(() => {
    timer.current ??= setTimeout(ask, HEAD_START_MS)
  })
  useEffect(() => askSoon(), [devices])
  useEffect(() => {
    if (isRegistered) askSoon()
  }, [isRegistered])
  useEffect(() => () => clearTimeout(timer.current), [])
}
