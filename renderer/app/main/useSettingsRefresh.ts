import { useEffect, useEffectEvent, useRef } from 'react'
import { log } from '#shared/log'
import { getDeviceSettings } from '#shared/ocs/requests'
import { useAppSelector } from '../../state'

/** Devices that have just come are painted first: hundreds of settings follow the question. */
const HEAD_START_MS = 50

/** Asks for the settings of every device at hand whenever the list of devices changes. */
export function useSettingsRefresh(): void {
  const devices = useAppSelector((state) => state.devicesReducer.devices)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const ask = useEffectEvent(() => {
    timer.current = undefined
    log.info('Connected devices changed.')
    for (const { deviceId, attached, state } of devices) {
      if (attached && state === 'Online') getDeviceSettings(deviceId)
    }
  })
  // Changes that follow one another closely are asked about once.
  useEffect(() => {
    timer.current ??= setTimeout(() => ask(), HEAD_START_MS)
  }, [devices])
  useEffect(() => () => clearTimeout(timer.current), [])
}
