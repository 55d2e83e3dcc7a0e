import { DEVICE_SETTING_MICROPHONE_MUTE_STATE, DEVICE_SETTING_MUTE_REMINDER_COMPOUND } from '#shared/constants/device-settings'
import { readFlag } from '#shared/device-settings/values'
import { log } from '#shared/log'
import { selectDevice } from '#shared/store/selectors'
import type { AppStore } from '#shared/store/store'
import { aboutDevice, type ShowNotification } from '../about-device'
import { getMuteReminderCompoundValues, isVisual } from './mode'

const TAG = '[MuteReminderNotificationService]'
const COOLDOWN = 30_000

/** Reminds users who speak that their microphone is muted, but not at every word. */
export class MuteReminderNotificationService {
  /** By device id. */
  private readonly quietUntil = new Map<string, number>()

  constructor(
    private readonly store: Pick<AppStore, 'getState'>,
    private readonly showNotification: ShowNotification,
  ) {}

  handleVoiceSilentDetected(deviceId: string, productName: string): void {
    const hindrance = this.findHindrance(deviceId)
    if (hindrance) {
      log.debug(`${TAG} No mute reminder notification for device ${productName} (${deviceId}): ${hindrance}`)
      return
    }
    log.info(`${TAG} Showing mute reminder notification for device ${productName} (${deviceId})`)
    this.showNotification(aboutDevice('MUTE_REMINDER', productName))
    this.quietUntil.set(deviceId, Date.now() + COOLDOWN)
  }

  clearCooldownForDevice(deviceId: string): void {
    this.quietUntil.delete(deviceId)
  }

  private findHindrance(deviceId: string): string | undefined {
    if (Date.now() < (this.quietUntil.get(deviceId) ?? 0)) return 'the last one was a moment ago'
    const state = this.store.getState()
    if (!selectDevice(state, deviceId)) return 'the device is gone'
    const setting = (wanted: string) => state.devicesReducer.deviceSettings[deviceId]?.find(({ name }) => name === wanted)
    if (readFlag(setting(DEVICE_SETTING_MICROPHONE_MUTE_STATE)) !== true) return 'it is not muted'
    const reminder = setting(DEVICE_SETTING_MUTE_REMINDER_COMPOUND)
    if (!reminder) return 'it has no reminders'
    return isVisual(getMuteReminderCompoundValues(reminder)) ? undefined : 'its reminders are not shown on the screen'
  }
}
