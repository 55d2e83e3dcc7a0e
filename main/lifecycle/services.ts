// Every service of the host besides the window, in the order in which it starts.
import { app } from 'electron'
import { textsLoaded } from '#shared/i18n/i18n'
import { registerMainProcessListeners, unregisterListeners } from '#shared/listeners/main'
import { setLogLevel } from '#shared/log'
import { startCalendarService } from '../meetings/meeting-service'
import { systemNotifications } from '../notifications/service'
import { registerAccountOperations } from '../operations/account-operations'
import { ocsClient, registerOcsOperations } from '../operations/device-service'
import { prepareFirstScreen, StoreSetup } from '../persistence/store-setup'
import { watchEnvironmentFile } from '../policy/cloud-environment'
import { authenticationApi, startCloudSession } from '../session/cloud-session'
import { waitForRendererListeners } from '../windows/page-listeners'
import { ThemeManager } from '../windows/theme-manager'
import { setupDock, setupTray } from '../windows/tray'
import { startDisplayManager, stopDisplayManager } from './display-manager'
import { registerProtocolClient } from './protocol'
import { applyStartupSettings } from './startup-settings'
import type { Step } from './steps'
import { setupTexts } from './texts'

const APP_USER_MODEL_ID = 'com.vexo.quorra'

// prettier-ignore
export const START: Step[] = [
  ["device service's calls", registerOcsOperations],
  ["accounts' calls",        registerAccountOperations],
  ['texts',                  () => void setupTexts()],
  ['protocol',               registerProtocolClient],
  ['store listeners',        () => registerMainProcessListeners({ setLevel: setLogLevel })],
  ['first screen',           () => void prepareFirstScreen()],
  ['notifications',          () => systemNotifications.start()],
  ['display manager',        startDisplayManager],
  ['cloud environment',      () => void watchEnvironmentFile()],
  ["page's listeners",       waitForRendererListeners],
  ['stored state',           StoreSetup],
  ['Windows identity',       () => app.setAppUserModelId(APP_USER_MODEL_ID)],
  ['start-up settings',      applyStartupSettings],
  ['theme follower',         () => ThemeManager.initialize()],
  ['device service',         () => ocsClient.connectClient()],
  ['cloud session',          () => startCloudSession(ocsClient)],
  ["tray's texts",           textsLoaded],
  ['tray',                   setupTray],
  ['dock',                   setupDock],
  ['calendar',               () => void startCalendarService()],
]

// prettier-ignore
export const STOP: Step[] = [
  ['display manager',        stopDisplayManager],
  ['cloud session',          authenticationApi.release],
  ['notifications',          () => systemNotifications.stop()],
  ['store listeners',        unregisterListeners],
  ['device service',         () => ocsClient.destroy()],
]
