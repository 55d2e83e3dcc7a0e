import { resolve } from 'node:path'
import { app } from 'electron'
import { APP_URL_SCHEME } from '#shared/constants/links'
import { log } from '#shared/log'
import { showMainWindow } from '../windows/main-window'

const isProtocolUrl = (argument: string) => argument.startsWith(`${APP_URL_SCHEME}://`)

/** The query carries the sign-in code, which must not reach the log. */
const withoutQuery = (argument: string) => (isProtocolUrl(argument) ? argument.replace(/[?#].*/s, '') : argument)

export function registerProtocolClient(): void {
  log.info(`Registering protocol client for '${APP_URL_SCHEME}'...`)
  app.removeAsDefaultProtocolClient(APP_URL_SCHEME)
  if (app.isPackaged) {
    app.setAsDefaultProtocolClient(APP_URL_SCHEME)
    log.info('Registered protocol for packaged environment.')
    return
  }
  const [launcher, script] = process.argv
  if (!launcher || !script) {
    log.warn('The command line is too short to register the protocol.')
    return
  }
  app.setAsDefaultProtocolClient(APP_URL_SCHEME, process.execPath, [resolve(script)])
  log.info(`Registered protocol for dev environment with path: ${process.execPath} and args.`)
}

/** The application runs once; a second start brings its window to the front, and may bring the answer of a sign-in. */
export function handleSecondInstance(commandLine: string[]): void {
  log.info('Second instance detected. Command line:', commandLine.map(withoutQuery))
  const window = showMainWindow()
  if (window.isMinimized()) window.restore()
  window.focus()

  const address = commandLine.find(isProtocolUrl)
  if (!address) {
    log.info('No protocol URL found in second instance arguments.')
    return
  }
  log.info('Processing protocol URL:', withoutQuery(address))
  if (!URL.canParse(address)) {
    log.error('Error parsing protocol URL:', withoutQuery(address))
    return
  }
  const url = new URL(address)
  if (url.host === 'ms-auth') {
    log.info('Handling MS Auth response via protocol.')
    void import('../meetings/ms-auth').then(({ handleMsAuthResponse }) => handleMsAuthResponse(url))
  } else {
    log.info(`Unknown protocol action: ${url.host}`)
  }
}
