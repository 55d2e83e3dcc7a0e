import { powerMonitor } from 'electron'
import { log } from '#shared/log'
import { getMainWindow, showMainWindow } from '../windows/main-window'

let atSuspend: { visible: boolean; minimized: boolean } | undefined

function onSystemSuspend(): void {
  const window = getMainWindow()
  if (!window) {
    log.info('System suspending. No main window to track.')
    return
  }
  atSuspend = { visible: window.isVisible(), minimized: window.isMinimized() }
  log.info(`System suspending. Window state: visible=${atSuspend.visible}, minimized=${atSuspend.minimized}`)
}

function onSystemResume(): void {
  log.info('System resumed, checking window state')
  const window = getMainWindow()
  if (!window && atSuspend?.visible && !atSuspend.minimized) {
    log.info('Window was destroyed during suspend and was visible. Recreating.')
    showMainWindow()
  } else if (!window) {
    log.info('Window was destroyed but was not visible before suspend. Not recreating.')
  } else if (atSuspend?.visible && !window.isVisible()) {
    log.info('Window exists but hidden after resume. Restoring visibility.')
    window.show()
    window.focus()
  } else {
    log.info('Window state unchanged after resume.')
  }
  atSuspend = undefined
}

/** Shows the main window again after the computer has slept, as some systems close or hide it meanwhile. */
export function keepWindowAcrossSleep(): void {
  powerMonitor.on('suspend', onSystemSuspend)
  powerMonitor.on('resume', onSystemResume)
}
