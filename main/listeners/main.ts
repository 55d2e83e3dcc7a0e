import { registerListeners } from '#shared/listeners/registration'
import { log } from '#shared/log'
import { deviceSettingsListener } from './device-settings'
import { meetingsListener } from './dismissed-meetings'
import { appSettingsListener } from './host-settings'
import { wellbeingListener } from './reminders'
import { softwareUpdateNotificationsListener } from './software-update-notices'

export { unregisterListeners } from '#shared/listeners/registration'

const groups = [appSettingsListener, deviceSettingsListener, meetingsListener, wellbeingListener, softwareUpdateNotificationsListener]

/** Called once by the host's start-up, before any state is loaded. */
export function registerMainProcessListeners(): void {
  log.info(`[Register Main Process Listeners] - Registering ${groups.length} dispatch action listeners with store`)
  groups.forEach(registerListeners)
}
