import { readFile } from 'node:fs/promises'
import { createConnection, type Socket } from 'node:net'
import type { FSWatcher } from 'chokidar'
import { log } from '#shared/log'
import { OcsConnectionStatus } from '#shared/slices/serviceStatus'
import { FrameReader, toFrame } from './framing'

interface OcsSocketConfig {
  host: string
  /** Worked out anew for every attempt; whatever keeps it from being known ends that attempt alone. */
  portFilePath(): string
  reconnectDelayMs: number
  maxReconnectDelayMs: number
}

interface OcsSocketCallbacks {
  onConnectionStatusChanged(status: OcsConnectionStatus): void
  onMessage(frame: string): void
}

const reasonOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))

/** The connection to the device service: finds it, cuts what it sends into frames, and comes back when it is lost. */
export class OcsSocket {
  private socket: Socket | undefined
  private attempt: Promise<boolean> | undefined
  private reconnectTimeout: NodeJS.Timeout | undefined
  private portFileWatcher: Promise<FSWatcher | undefined> | undefined
  private currentReconnectDelayMs: number
  private hasLoggedConnectionFailure = false
  private isDestroyed = false

  constructor(
    private readonly callbacks: OcsSocketCallbacks,
    private readonly config: OcsSocketConfig,
  ) {
    this.currentReconnectDelayMs = config.reconnectDelayMs
  }

  async connect(): Promise<void> {
    if (this.isDestroyed) return
    if (!(await this.tryConnect())) this.scheduleReconnect()
  }

  isWritable(): boolean {
    return this.socket !== undefined && !this.socket.connecting && this.socket.writable
  }

  /** Whether the text went out; what didn't is not sent later. */
  send(text: string): boolean {
    if (this.isDestroyed) {
      log.warn('[OcsSocket] Attempted to send data after destroy')
      return false
    }
    if (!this.isWritable()) {
      log.error('[OcsSocket] Socket not connected or writable, cannot send data')
      return false
    }
    this.socket?.write(toFrame(text))
    return true
  }

  destroy(): void {
    if (this.isDestroyed) return
    log.info('[OcsSocket] Destroying socket connection...')
    this.isDestroyed = true
    clearTimeout(this.reconnectTimeout)
    void this.portFileWatcher?.then((watcher) => watcher?.close())
    this.cleanupSocket()
    this.callbacks.onConnectionStatusChanged(OcsConnectionStatus.Disconnected)
    log.info('[OcsSocket] Socket cleanup complete.')
  }

  /** The service writes its port when it starts: the next attempt, which may be minutes away, then comes at once. */
  private async watchPortFile(): Promise<FSWatcher | undefined> {
    try {
      const { watch } = await import('chokidar')
      if (this.isDestroyed) return undefined
      const retry = () => this.retry()
      return watch(this.config.portFilePath(), { ignoreInitial: true, awaitWriteFinish: { stabilityThreshold: 100, pollInterval: 50 } })
        .on('add', retry)
        .on('change', retry)
        .on('error', (error) => log.warn('[OcsSocket] Port file watcher error:', error))
    } catch (error) {
      log.warn(`[OcsSocket] Cannot watch the port file: ${reasonOf(error)}`)
      return undefined
    }
  }

  private retry(): void {
    if (this.isDestroyed || this.isWritable()) return
    log.debug('[OcsSocket] The port file was written.')
    clearTimeout(this.reconnectTimeout)
    this.reconnectTimeout = undefined
    this.currentReconnectDelayMs = this.config.reconnectDelayMs
    void this.connect()
  }

  /** One attempt at a time: whoever asks during one shares its outcome. */
  private tryConnect(): Promise<boolean> {
    if (this.isWritable()) return Promise.resolve(true)
    this.attempt ??= this.connectOnce().finally(() => (this.attempt = undefined))
    return this.attempt
  }

  private async connectOnce(): Promise<boolean> {
    const { host } = this.config
    this.cleanupSocket()
    this.callbacks.onConnectionStatusChanged(OcsConnectionStatus.Connecting)
    log.debug('[OcsSocket] Attempting to connect to OCS...')
    const port = await this.readPortFromFile()
    if (this.isDestroyed) return false
    if (port === undefined) {
      this.callbacks.onConnectionStatusChanged(OcsConnectionStatus.Disconnected)
      return false
    }
    try {
      await this.connectSocket(host, port)
      if (this.isDestroyed) return false
      log.info('[OcsSocket] Successfully connected to OCS socket.')
      this.callbacks.onConnectionStatusChanged(OcsConnectionStatus.Connected)
      this.currentReconnectDelayMs = this.config.reconnectDelayMs
      this.hasLoggedConnectionFailure = false
      return true
    } catch (error) {
      if (this.isDestroyed) return false
      log.error(`[OcsSocket] Error connecting to OCS socket (${host}:${port}): ${reasonOf(error)}`)
      this.cleanupSocket()
      this.callbacks.onConnectionStatusChanged(OcsConnectionStatus.Disconnected)
      return false
    }
  }

  private async readPortFromFile(): Promise<number | undefined> {
    try {
      const path = this.config.portFilePath()
      log.debug(`[OcsSocket] Reading port from: ${path}`)
      const text = (await readFile(path, 'utf8')).trim()
      const port = Number.parseInt(text, 10)
      if (Number.isNaN(port)) throw new Error(`Invalid port number read from file: ${text}`)
      log.debug(`[OcsSocket] Found OCS port: ${port}`)
      return port
    } catch (error) {
      if (this.hasLoggedConnectionFailure) {
        log.debug(`[OcsSocket] Still unable to connect: ${reasonOf(error)}`)
      } else {
        log.warn(`[OcsSocket] Cannot connect to OCS: ${reasonOf(error)}. Will retry in background.`)
        this.hasLoggedConnectionFailure = true
      }
      return undefined
    }
  }

  private connectSocket(host: string, port: number): Promise<void> {
    return new Promise((resolve, reject) => {
      const socket = createConnection({ host, port })
      const frames = new FrameReader()
      this.socket = socket
      let isConnected = false
      socket.on('connect', () => {
        isConnected = true
        resolve()
      })
      socket.on('data', (chunk) => {
        try {
          for (const frame of frames.push(chunk)) this.callbacks.onMessage(frame)
        } catch (error) {
          socket.destroy(error as Error)
        }
      })
      socket.on('error', (error) => {
        if (isConnected) log.error('[OcsSocket] Socket error:', error)
        reject(error)
      })
      socket.on('close', (hadError) => {
        reject(new Error('The connection was closed'))
        // A socket that was given up or never connected has nothing to report.
        if (this.socket !== socket || !isConnected) return
        log.info(hadError ? '[OcsSocket] Socket closed due to error.' : '[OcsSocket] Socket closed.')
        this.cleanupSocket()
        this.callbacks.onConnectionStatusChanged(OcsConnectionStatus.Disconnected)
        this.scheduleReconnect()
      })
    })
  }

  private cleanupSocket(): void {
    const socket = this.socket
    this.socket = undefined
    socket?.destroy()
  }

  private scheduleReconnect(): void {
    if (this.reconnectTimeout || this.isDestroyed) return
    this.portFileWatcher ??= this.watchPortFile()
    log.debug(`[OcsSocket] Scheduling reconnect attempt in ${this.currentReconnectDelayMs / 1000} seconds...`)
    this.reconnectTimeout = setTimeout(() => {
      this.reconnectTimeout = undefined
      this.currentReconnectDelayMs = Math.min(this.currentReconnectDelayMs * 2, this.config.maxReconnectDelayMs)
      void this.connect()
    }, this.currentReconnectDelayMs)
  }
}
