import type { ListenerGroup } from '#shared/listeners/registration'
import { clearSettings } from '#shared/slices/devices'
import { forgetFactoryPassword } from '../room-devices/password/passwords'

/** What a device has said of its password counts until it is disconnected. */
export const devicePasswordListener: ListenerGroup = {
  ListenerName: 'Device Password Listener',
  listeners: [(add) => add({ actionCreator: clearSettings, effect: ({ payload }) => forgetFactoryPassword(payload.deviceId) })],
}
