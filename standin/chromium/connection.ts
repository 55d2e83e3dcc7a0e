import type { Readable, Writable } from 'node:stream'
import { Emitter } from '../emitter'
import type { Command, Events, Params, Result } from './protocol'

interface Message {
  id?: number
  sessionId?: string
  method?: keyof Events
  params?: never
  result?: never
  error?: { message: string }
}

interface Call {
  method: string
  resolve: (result: never) => void
  reject: (error: Error) => void
}

/** Sends commands to a page or to the browser itself, and emits their events. */
export class DevtoolsSession extends Emitter<Events> {
  #connection
  #id

  constructor(connection: Connection, id?: string) {
    super()
    this.#connection = connection
    this.#id = id
  }

  send<C extends Command>(method: C, params?: Params<C>): Promise<Result<C>> {
    return this.#connection.send(method, params, this.#id)
  }
}

/** The DevTools protocol over a pair of pipes: JSON texts, each ended by a zero byte. */
export class Connection {
  readonly browser = new DevtoolsSession(this)
  #output
  #sessions = new Map<string, DevtoolsSession>()
  #calls = new Map<number, Call>()
  #lastId = 0
  #closed = false

  constructor(input: Readable, output: Writable) {
    this.#output = output
    // Writing fails if the browser has just ended.
    output.on('error', () => this.#close())
    let chunks: Buffer[] = []
    input.on('data', (data: Buffer) => {
      let start = 0
      for (let end = data.indexOf(0); end >= 0; end = data.indexOf(0, start)) {
        chunks.push(data.subarray(start, end))
        this.#receive(JSON.parse(Buffer.concat(chunks).toString('utf8')))
        chunks = []
        start = end + 1
      }
      if (start < data.length) chunks.push(data.subarray(start))
    })
    input.on('close', () => this.#close())
  }

  send<C extends Command>(method: C, params?: Params<C>, sessionId?: string): Promise<Result<C>> {
    if (this.#closed) return Promise.reject(new Error(`${method}: the browser has ended`))
    const id = ++this.#lastId
    return new Promise((resolve, reject) => {
      this.#calls.set(id, { method, resolve, reject })
      this.#output.write(`${JSON.stringify({ id, method, params, sessionId })}\0`)
    })
  }

  async attach(targetId: string): Promise<DevtoolsSession> {
    const { sessionId } = await this.browser.send('Target.attachToTarget', { targetId, flatten: true })
    const session = new DevtoolsSession(this, sessionId)
    this.#sessions.set(sessionId, session)
    return session
  }

  #receive({ id, sessionId, method, params, result, error }: Message): void {
    if (id !== undefined) {
      const call = this.#calls.get(id)
      this.#calls.delete(id)
      if (error) call?.reject(new Error(`${call.method}: ${error.message}`))
      else call?.resolve(result as never)
    } else if (method) {
      const session = sessionId ? this.#sessions.get(sessionId) : this.browser
      try {
        session?.emit(method, ...([params] as never))
      } catch (error) {
        // Throws a listener's error later, so that it doesn't hold up the browser's next messages.
        setImmediate(() => {
          throw error
        })
      }
    }
  }

  #close(): void {
    this.#closed = true
    for (const { method, reject } of this.#calls.values()) reject(new Error(`${method}: the browser has ended`))
    this.#calls.clear()
  }
}
