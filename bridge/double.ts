// Stands in for the bridge script in tests of the page, which replace single members with
// `vi.spyOn(desktopBridge, …)`.
import type { ExposedBridge, PushChannel, Pushed } from './contract'

const nothing = () => {}
const noAnswer = () => Promise.resolve(undefined)

const listeners = new Map<PushChannel, Set<(...payload: unknown[]) => void>>()

export const exposedBridgeDouble: ExposedBridge = {
  versions: { chrome: '0', node: '0', electron: '0' },
  platform: 'linux',
  navigateMainWindow: nothing,
  openExternalUrl: nothing,
  getEnvironmentData: nothing,
  login: nothing,
  logout: nothing,
  connectCalendar: nothing,
  disconnectCalendar: nothing,
  acceptTenantInvitation: nothing,
  rejectTenantInvitation: nothing,
  fetchMeetings: nothing,
  closeMainWindow: nothing,
  minimizeMainWindow: nothing,
  maximizeMainWindow: nothing,
  unmaximizeMainWindow: nothing,
  closeMiniWindow: nothing,
  openMainWindow: nothing,
  getFilePath: () => '',
  showSaveDialog: noAnswer,
  showOpenDialog: noAnswer,
  writeFile: () => Promise.resolve(true),
  readFile: () => Promise.resolve(''),
  readFileBase64: () => Promise.resolve(''),
  getFolderPath: () => Promise.resolve(''),
  sendOCSMessage: noAnswer,
  showSystemNotification: nothing,
  rendererListenersReady: nothing,
  readDeviceImage: () => undefined,
  hostChannel: {
    send: nothing,
    invoke: () => Promise.reject(new Error('This test answers no request')),
    listen(channel, listener) {
      const listening = listeners.get(channel) ?? new Set()
      listeners.set(channel, listening.add(listener))
      return () => listening.delete(listener)
    },
  },
  store: { readState: () => '{"sent":0}', sendAction: nothing, onAction: nothing },
  log: nothing,
}

/** Tells the page something, as the host would. */
export function pushToPage<C extends PushChannel>(channel: C, ...payload: Pushed<C>): void {
  for (const listener of [...(listeners.get(channel) ?? [])]) listener({}, ...payload)
}
