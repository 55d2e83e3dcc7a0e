import { release } from 'node:os'
import { app } from 'electron'
import { log } from '#shared/log'
import { isInstallerStep } from './lifecycle/installer'
import { recoverFromPageCrashes } from './lifecycle/page-crash'
import { keepWindowAcrossSleep } from './lifecycle/power'
import { handleOpenedAddress, handleSecondInstance } from './lifecycle/protocol'
import { initializeApp, stopServices } from './lifecycle/start-up'
import { LogSetup } from './logs/log-setup'
import { configureAppPaths } from './system/folders'
import { setupIdentity } from './system/identity'

setupIdentity()
configureAppPaths()
LogSetup.init()
log.info(`Initializing application... (${process.env.NODE_ENV} build of ${app.getVersion()}, ${process.platform} ${release()})`)

if (isInstallerStep()) {
  log.info('Started by the installer. Quitting.')
  app.exit(0)
} else if (!app.requestSingleInstanceLock()) {
  log.info('Another instance is already running. Quitting.')
  app.exit(0)
} else {
  run()
}

function run(): void {
  app.on('second-instance', (_event, commandLine) => handleSecondInstance(commandLine))
  app.on('open-url', (event, address) => {
    event.preventDefault()
    handleOpenedAddress(address)
  })
  process.on('uncaughtException', (error) => log.error('Unhandled Main Process Exception:', error))
  process.on('unhandledRejection', (reason) => log.error('Unhandled Main Process Rejection:', reason))
  // Without a listener for this event, Electron would quit when the last window closes.
  app.on('window-all-closed', () => log.info('All windows closed, Quorra minimizing to system tray'))
  keepWindowAcrossSleep()
  recoverFromPageCrashes()
  initializeApp().catch((error: unknown) => {
    log.error('Critical error during application initialization:', error)
    app.quit()
  })
  app.once('before-quit', stopServices)
  // Quits when the user signs out of Windows or an installer replaces Quorra. Electron tells only the windows of that.
  app.on('browser-window-created', (_event, window) => window.once('session-end', () => app.quit()))
  app.once('quit', () => log.info('Application quit.'))
}
