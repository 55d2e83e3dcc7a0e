import { registerListeners } from '#shared/listeners/registration'
import { log } from '#shared/log'
import { deviceSettingsListener } from './device-settings'
import { meetingsListener } from './dismissed-meetings'
import { appSettingsListener, type LogFile } from './host-settings'
import { wellbeingListener } from './reminders'

export { unregisterListeners } from '#shared/listeners/registration'

/** Called once by the host's start-up, before any state is loaded. */
export function registerMainProcessListeners(logFile: LogFile): void {
  const groups = [appSettingsListener(logFile), deviceSettingsListener, meetingsListener, wellbeingListener]
  log.info(`[Register Main Process Listeners] - Registering ${groups.length} dispatch action listeners with store`)
  groups.forEach(registerListeners)
}
