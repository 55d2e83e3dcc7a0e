import { useEffect } from 'react'
import { log } from '#shared/log'
import { getDeviceSettings } from '#shared/ocs/requests'
import { useAppSelector } from '../../state'

/** Asks for the settings of every device at hand whenever the list of devices changes. */
export function useSettingsRefresh(): void {
  const devices = useAppSelector((state) => state.devicesReducer.devices)
  useEffect(() => {
    log.info('Connected devices changed.')
    for (const { deviceId, attached, state } of devices) {
      if (attached && state === 'Online') getDeviceSettings(deviceId)
    }
  }, [devices])
}
