import { EventEmitter } from 'node:events'
import type * as Electron from 'electron'
import type { Declared } from '../emitter'
import type { WebContents } from './web-contents'

type Frame = WebContents['mainFrame']

export interface IpcMainInvokeEvent {
  sender: WebContents
  senderFrame: Frame | null
}

export interface IpcMainEvent extends IpcMainInvokeEvent {
  returnValue: unknown
  reply: (channel: string, ...args: unknown[]) => void
}

// A page may send any values; the listener declares their types.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Values = any[]
type Listener = (event: IpcMainEvent, ...args: Values) => void
type Handler = (event: IpcMainInvokeEvent, ...args: Values) => unknown

class IpcMain implements Declared<Electron.IpcMain, 'handle' | 'handleOnce'> {
  #listeners = new EventEmitter()
  #handlers = new Map<string, Handler>()

  on(channel: string, listener: Listener): this {
    this.#listeners.on(channel, listener)
    return this
  }
  once(channel: string, listener: Listener): this {
    this.#listeners.once(channel, listener)
    return this
  }
  removeListener(channel: string, listener: Listener): this {
    this.#listeners.removeListener(channel, listener)
    return this
  }
  removeAllListeners(channel?: string): this {
    this.#listeners.removeAllListeners(channel)
    return this
  }
  handle(channel: string, handler: Handler): void {
    if (this.#handlers.has(channel)) throw new Error(`Attempted to register a second handler for '${channel}'`)
    this.#handlers.set(channel, handler)
  }
  removeHandler(channel: string): void {
    this.#handlers.delete(channel)
  }

  receive(sender: WebContents, channel: string, args: unknown[], answer = (_value: unknown) => {}): void {
    // Ignores the last messages of a page, which may arrive after it has closed.
    if (sender.isDestroyed()) return
    const event: IpcMainEvent = {
      sender,
      senderFrame: sender.mainFrame,
      reply: (to, ...values) => sender.send(to, ...values),
      get returnValue() {
        return undefined
      },
      set returnValue(value) {
        answer(value)
      },
    }
    this.#listeners.emit(channel, event, ...args)
  }

  /** Blocks the page until a listener has set the event's `returnValue`. */
  ask(sender: WebContents, channel: string, args: unknown[]): Promise<unknown> {
    return new Promise((answer) => this.receive(sender, channel, args, answer))
  }

  async invoke(sender: WebContents, channel: string, args: unknown[]): Promise<unknown> {
    const handler = this.#handlers.get(channel)
    if (sender.isDestroyed()) return
    if (!handler) throw new Error(`No handler registered for '${channel}'`)
    try {
      return await handler({ sender, senderFrame: sender.mainFrame }, ...args)
    } catch (error) {
      console.error(`Error occurred in handler for '${channel}':`, error)
      // As in Electron, the page gets the error. If something else was thrown, it never gets an answer.
      if (error instanceof Error) throw error
      return new Promise(() => {})
    }
  }
}

export const ipcMain = new IpcMain()
