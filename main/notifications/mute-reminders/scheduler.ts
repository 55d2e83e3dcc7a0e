import { dequal } from 'dequal/lite'
import { log } from '#shared/log'
import { aboutDevice, type ShowNotification } from '../about-device'
import { isTimed, type MuteReminderMode } from './mode'

interface RemindedDevice {
  productName: string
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
    this.restart(device)
  }

  updateMuteReminderMode(productName: string, mode: MuteReminderMode): void {
    const device = this.getDevice(productName)
    if (!device || dequal(device.mode, mode)) return
    log.info(`[MuteReminderScheduler] ${productName} reminds of mute:`, mode)
    device.mode = mode
    this.restart(device)
  }

  /** Goes on under the device's new name. */
  rename(productName: string, newName: string): void {
    const device = this.devices.get(productName)
    if (!device || this.devices.has(newName)) return this.stopRemindersForDevice(productName)
    this.devices.delete(productName)
    this.devices.set(newName, device)
    device.productName = newName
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
    const device = this.devices.get(productName) ?? { productName, isMuted: false }
    this.devices.set(productName, device)
    return device
  }

  private restart(device: RemindedDevice): void {
    const { isMuted, mode } = device
    clearInterval(device.timer)
    if (!isMuted || !mode || !isTimed(mode)) return
    const remind = () => this.showNotification(aboutDevice('MUTE_REMINDER', device.productName))
    remind()
    if (mode.intervalMinutes > 0) device.timer = setInterval(remind, mode.intervalMinutes * MINUTE)
  }
}
