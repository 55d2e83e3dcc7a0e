import type { DeviceRecord } from '#shared/slices/devices'
import { selectDevice } from '#shared/store/selectors'
import type { RootState } from '#shared/store/store'
import { SystemNotifier } from './system-notifier'

export abstract class DeviceNotifier<Input, NotifierState = Input> extends SystemNotifier<Input, NotifierState> {
  private state: RootState | undefined

  protected abstract getDeviceInputState(state: RootState): Input | null

  protected getInputState(state: RootState): Input | null {
    this.state = state
    return this.getDeviceInputState(state)
  }

  protected getDevice(deviceId: string): DeviceRecord | undefined {
    return this.state && selectDevice(this.state, deviceId)
  }

  protected getProductName(deviceId: string): string {
    return this.getDevice(deviceId)?.productName ?? deviceId
  }
}
