import { updateDFUStatus } from '#shared/slices/devices'
import { setDfuStatuses, setDfuTestMode } from '#shared/slices/dfuExecution'
import { store } from '#shared/store/store'

export const TEST_MODE = 'test-mode'

/** Makes a higher version: "2.1.001162" becomes "3.1.1162". */
function raise(version: string): string {
  const [first = 0, ...others] = version.split('.').map(Number)
  return [first + 1, ...others].join('.')
}

/** Offers the devices simulated updates, or restores the true offers. */
export function switchUpdateTestMode(isOn: boolean): void {
  const { devicesReducer, dfuExecutionReducer } = store.getState()
  store.dispatch(setDfuTestMode(isOn ? TEST_MODE : ''))
  if (!isOn) {
    for (const [deviceId, status] of Object.entries(dfuExecutionReducer.dfuStatuses)) {
      store.dispatch(updateDFUStatus({ deviceId, status }))
    }
    return
  }
  for (const { deviceId } of devicesReducer.devices) {
    const status = devicesReducer.deviceDFUStatuses[deviceId]
    if (!status) continue
    store.dispatch(setDfuStatuses({ deviceId, status }))
    const offer = { ...status, version: raise(status.version ?? ''), statuses: ['AvailableFirmwareVersionHigher'] }
    store.dispatch(updateDFUStatus({ deviceId, status: offer }))
  }
}
