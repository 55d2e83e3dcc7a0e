// The page's half: gives the preload script what Electron would, then runs it. The host wraps this
// file in a function that hands over `options` and `preload`.
import type * as Electron from 'electron'
import { pack, unpack } from '../cloning'
import type { Answer, PageOptions, ToHost, ToPage } from './messages'
import { ANSWER_FILE, TO_HOST, TO_PAGE } from './messages'

type Listener = (event: Electron.IpcRendererEvent, ...args: unknown[]) => void
type Preload = (require: (name: string) => unknown, process: object, module: object, exports: object) => void

declare const options: PageOptions
declare const preload: Preload

const scope = globalThis as unknown as Record<string, unknown>
const toHost = scope[TO_HOST] as (text: string) => void
// The page's own scripts have no use for it.
delete scope[TO_HOST]

const tell = (message: ToHost): void => toHost(pack(message))
const waiting = new Map<number, (...answer: Answer) => void>()
let lastId = 0

const raised = (value: unknown): Error => (value instanceof Error ? value : new Error(String(value)))

/** Stands still until the host has answered. */
function fetchAnswer(id: string): unknown {
  const request = new XMLHttpRequest()
  request.open('POST', `${ANSWER_FILE}?${id}`, false)
  request.send()
  const [ok, value] = unpack(request.responseText) as Answer
  if (!ok) throw raised(value)
  return value
}
const newId = () => `${performance.timeOrigin}.${++lastId}`


const listeners = new Map<string, { listener: Listener; once: boolean }[]>()

const ipcRenderer = {
  on(channel: string, listener: Listener, once = false) {
    listeners.set(channel, [...(listeners.get(channel) ?? []), { listener, once }])
    return ipcRenderer
  },
  once: (channel: string, listener: Listener) => ipcRenderer.on(channel, listener, true),
  removeListener(channel: string, listener: Listener) {
    listeners.set(channel, (listeners.get(channel) ?? []).filter((entry) => entry.listener !== listener))
    return ipcRenderer
  },
  off: (channel: string, listener: Listener) => ipcRenderer.removeListener(channel, listener),
  removeAllListeners(channel: string) {
    listeners.delete(channel)
    return ipcRenderer
  },
  send: (channel: string, ...args: unknown[]) => tell(['send', channel, args]),
  invoke(channel: string, ...args: unknown[]): Promise<unknown> {
    const id = ++lastId
    tell(['invoke', id, channel, args])
    return new Promise((resolve, reject) => {
      waiting.set(id, (ok, value) =>
        ok ? resolve(value) : reject(new Error(`Error invoking remote method '${channel}': ${raised(value)}`)),
      )
    })
  },
  sendSync(channel: string, ...args: unknown[]): unknown {
    const id = newId()
    tell(['ask', id, channel, args])
    return fetchAnswer(id)
  },
}

function receive(text: string): void {
  const message = unpack(text) as ToPage
  if (message[0] === 'answer') {
    const [, id, ok, value] = message
    waiting.get(id)?.(ok, value)
    waiting.delete(id)
    return
  }
  const [, channel, args] = message
  for (const { listener, once } of listeners.get(channel) ?? []) {
    if (once) ipcRenderer.removeListener(channel, listener)
    listener({ sender: ipcRenderer, ports: [] } as unknown as Electron.IpcRendererEvent, ...args)
  }
}

/** Node.js runs in the host, so that each call of one of its modules waits for the host. */
const nodeModule = (module: string) =>
  new Proxy(
    {},
    {
      get: (_target, name: string) =>
        (...args: unknown[]) => {
          const id = newId()
          tell(['node', id, module, name, args])
          return fetchAnswer(id)
        },
    },
  )

const electron = {
  ipcRenderer: ipcRenderer as unknown as Electron.IpcRenderer,
  contextBridge: {
    // Both share one world here, so that the page could reach whatever the preload script leaves lying about.
    exposeInMainWorld: (key: string, api: unknown) =>
      void Object.defineProperty(globalThis, key, { value: api, enumerable: true }),
  },
} satisfies { [name in keyof typeof Electron]?: Partial<(typeof Electron)[name]> }

if (window === window.top) {
  Object.defineProperty(globalThis, TO_PAGE, { value: receive })
  const { versions, platform, argv } = options
  const module = { exports: {} }
  const require = (name: string) => (name === 'electron' ? electron : nodeModule(name))
  preload(require, { versions, platform, argv, type: 'renderer', env: {} }, module, module.exports)
}
