// What `require('electron')` returns in a preload script.
import type * as Electron from 'electron'
import type { Declared } from '../emitter'
import { pathOf } from './file-paths'
import { ask, listen, request, tell } from './line'

// The host may send any values; the listener declares their types.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Values = any[]
type Listener = (event: IpcRendererEvent, ...args: Values) => void

export interface IpcRendererEvent {
  sender: IpcRenderer
}

class IpcRenderer implements Declared<Electron.IpcRenderer> {
  #listeners = new Map<string, { listener: Listener; once: boolean }[]>()

  on(channel: string, listener: Listener, once = false): this {
    this.#listeners.set(channel, [...(this.#listeners.get(channel) ?? []), { listener, once }])
    return this
  }
  once(channel: string, listener: Listener): this {
    return this.on(channel, listener, true)
  }
  removeListener(channel: string, listener: Listener): this {
    const others = (this.#listeners.get(channel) ?? []).filter((entry) => entry.listener !== listener)
    this.#listeners.set(channel, others)
    return this
  }
  off(channel: string, listener: Listener): this {
    return this.removeListener(channel, listener)
  }
  removeAllListeners(channel: string): this {
    this.#listeners.delete(channel)
    return this
  }

  send(channel: string, ...args: Values): void {
    tell(['send', channel, args])
  }
  invoke(channel: string, ...args: Values): Promise<Values[number]> {
    return request((id) => ['invoke', id, channel, args]).catch((error: unknown) => {
      throw new Error(`Error invoking remote method '${channel}': ${error}`)
    })
  }
  sendSync(channel: string, ...args: Values): Values[number] {
    return ask((id) => ['ask', id, channel, args])
  }

  receive(channel: string, args: Values): void {
    for (const { listener, once } of this.#listeners.get(channel) ?? []) {
      if (once) this.removeListener(channel, listener)
      listener({ sender: this }, ...args)
    }
  }
}

export const ipcRenderer = new IpcRenderer()
listen((channel, args) => ipcRenderer.receive(channel, args))

export const contextBridge = {
  // Unlike in Electron, the page and the preload script share all global variables, not only those that are exposed.
  exposeInMainWorld(key: string, api: unknown): void {
    Object.defineProperty(globalThis, key, { value: api, enumerable: true })
  },
} satisfies Partial<Electron.ContextBridge>

export const webUtils = { getPathForFile: pathOf } satisfies Partial<Electron.WebUtils>
