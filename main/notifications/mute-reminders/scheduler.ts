import { dequal } from 'dequal/lite'
import { log } from '#shared/log'
import { aboutDevice, type ShowNotification } from '../about-device'
import { isTimed, type MuteReminderMode } from './mode'

interface RemindedDevice {
  isMuted: boolean
  mode?: MuteReminderMode
  timer?: NodeJS.Timeout
}

const MINUTE = 60_000

/** Reminds again and again of devices that are muted. One that is attached in two ways is two devices of one name. */
export class MuteReminderScheduler {
  private readonly devices = new Map<string, RemindedDevice>()

  constructor(private readonly showNotification: ShowNotification) {}

  updateDeviceMuteState(productName: string, isMuted: boolean): void {
    const device = this.getDevice(productName)
    if (!device || device.isMuted === isMuted) return
    device.isMuted = isMuted
    this.restart(productName, device)
  }

  updateMuteReminderMode(productName: string, mode: MuteReminderMode): void {
    const device = this.getDevice(productName)
    if (!device || dequal(device.mode, mode)) return
    log.info(`[MuteReminderScheduler] ${productName} reminds of mute:`, mode)
    device.mode = mode
    this.restart(productName, device)
  }

  stopRemindersForDevice(productName: string): void {
    clearInterval(this.devices.get(productName)?.timer)
    this.devices.delete(productName)
  }

  stopAllReminders(): void {
    for (const { timer } of this.devices.values()) clearInterval(timer)
  }

  private getDevice(productName: string): RemindedDevice | undefined {
    if (!productName.trim()) {
      log.warn('[MuteReminderScheduler] Invalid device name provided')
      return undefined
    }
    const device = this.devices.get(productName) ?? { isMuted: false }
    this.devices.set(productName, device)
    return device
  }

  private restart(productName: string, device: RemindedDevice): void {
    clearInterval(device.timer)
    if (!device.isMuted || !device.mode || !isTimed(device.mode)) return
    const remind = () => this.showNotification(aboutDevice('MUTE_REMINDER', productName))
    remind()
    device.timer = setInterval(remind, (device.mode.intervalMinutes || 1) * MINUTE)
  }
}
