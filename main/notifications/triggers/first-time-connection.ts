import { DEVICE_SETTING_SHOW_FTC } from '#shared/constants/device-settings'
import { readFlag } from '#shared/device-settings/values'
import { translate } from '#shared/i18n/i18n'
import type { NotificationDefinition } from '#shared/notifications/system-notifications'
import { aboutDevice } from '../about-device'
import { type SettingChange, SettingTrigger } from './setting-trigger'

/** Tells the user once that a room device waits to be set up. */
export class FirstTimeConnectionTrigger extends SettingTrigger {
  readonly TriggerSettings = [DEVICE_SETTING_SHOW_FTC]
  /** Device ids. */
  private readonly notified = new Set<string>()

  onSettingChanged({ deviceId, productName, previous, current }: SettingChange): NotificationDefinition[] {
    const waits = readFlag(current)
    if (waits === false) this.notified.delete(deviceId)
    if (!waits || readFlag(previous) === true || this.notified.has(deviceId)) return []
    this.notified.add(deviceId)
    const notification = aboutDevice('FTC', productName)
    return [{ ...notification, body: translate(notification.body, { deviceName: productName }) }]
  }
}
