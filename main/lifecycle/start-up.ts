import { registerMainProcessListeners, unregisterListeners } from '#shared/listeners/main'
import { log, setLogLevel } from '#shared/log'
import { app, crashReporter } from 'electron'
import { registerIpcHandlers } from '../ipc/host-operations'
import { ocsClient } from '../ocs/service'
import { StoreSetup } from '../persistence/store-setup'
import { watchEnvironmentFile } from '../policy/cloud-environment'
import { initializeRegistryConfig } from '../policy/registry-config'
import { initializeWindowManager } from '../windows/main-window'
import { ThemeManager } from '../windows/theme-manager'
import { setupDock, setupTray } from '../windows/tray'
import { startDisplayManager, stopDisplayManager } from './display-manager'
import { registerProtocolClient } from './protocol'
import { waitForRendererListeners } from './renderer-listeners'
import { applyStartupSettings } from './startup-settings'
import { setupTexts } from './texts'

type Step = [name: string, run: () => unknown]

const APP_USER_MODEL_ID = 'com.vexo.quorra'

// prettier-ignore
const START: Step[] = [
  ['crash reporter',         () => crashReporter.start({ uploadToServer: false })],
  ['texts',                  () => void setupTexts()],
  ['protocol',               registerProtocolClient],
  ["installer's values",     () => void initializeRegistryConfig()],
  ['store listeners',        () => registerMainProcessListeners({ setLevel: setLogLevel })],
  ['display manager',        startDisplayManager],
  ['host operations',        registerIpcHandlers],
  ['cloud environment',      () => void watchEnvironmentFile()],
  ['platform',               () => app.whenReady()],
  ['main window',            () => initializeWindowManager(false)],
  ["page's listeners",       waitForRendererListeners],
  ['stored state',           StoreSetup],
  ['theme follower',         () => ThemeManager.initialize()],
  ['Windows identity',       () => app.setAppUserModelId(APP_USER_MODEL_ID)],
  ['device service',         () => ocsClient.connectClient()],
  ['tray',                   setupTray],
  ['dock',                   setupDock],
  ['start-up settings',      applyStartupSettings],
]

// prettier-ignore
const STOP: Step[] = [
  ['display manager',        stopDisplayManager],
  ['store listeners',        unregisterListeners],
  ['device service',         () => ocsClient.destroy()],
]

/** Starts the services one after the other. What each took is in the log. */
export async function initializeApp(): Promise<void> {
  log.info(`[Start] code: ${Math.round(performance.now())} ms`)
  for (const [name, run] of START) {
    const stepStart = performance.now()
    await run()
    log.info(`[Start] ${name}: ${Math.round(performance.now() - stepStart)} ms`)
  }
  log.info(`[Start] all: ${Math.round(performance.now())} ms`)
  log.info('Application initialization complete.')
}

/** A service that fails to stop keeps no other from stopping. */
export function stopServices(): void {
  log.info('Application quitting...')
  for (const [name, run] of STOP) {
    try {
      run()
    } catch (error) {
      log.error(`Could not stop the ${name}:`, error)
    }
  }
}
