import type { DeviceRecord } from '#shared/slices/devices'
import type { RootState } from '#shared/store/store'
import { SystemNotifier } from './system-notifier'

export abstract class DeviceNotifier<Input, NotifierState = Input> extends SystemNotifier<Input, NotifierState> {
  protected devices: readonly DeviceRecord[] = []

  protected abstract getDeviceInputState(state: RootState): Input | null

  protected getInputState(state: RootState): Input | null {
    this.devices = state.devicesReducer.devices
    return this.getDeviceInputState(state)
  }

  protected getDevice(deviceId: string): DeviceRecord | undefined {
    return this.devices.find((device) => device.deviceId === deviceId)
  }

  protected getProductName(deviceId: string): string {
    return this.getDevice(deviceId)?.productName ?? deviceId
  }
}
