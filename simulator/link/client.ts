import type { KeyObject } from 'node:crypto'
import type { Socket } from 'node:net'
import { type IncomingMessage, type Outgoing, type OutgoingMessage, outgoingMessage } from '#shared/ocs/messages'
import { cryptoHelpers } from '../../main/ocs/crypto'
import { decryptMessage, encryptMessage } from '../../main/ocs/envelope'
import { FrameReader, toFrame } from '../../main/ocs/framing'

export interface KeyPair {
  publicKey: KeyObject
  privateKey: KeyObject
}

export interface ClientEvents {
  message(client: Client, message: OutgoingMessage): void
  misfit(text: string, reason: string): void
  closed(client: Client): void
}

/** A client that is connected to the service. */
export class Client {
  private subscriptions = new Set<string>()
  private publicKey?: KeyObject

  constructor(
    private readonly socket: Socket,
    private readonly keys: KeyPair | undefined,
    events: ClientEvents,
  ) {
    const frames = new FrameReader()
    socket.on('data', (chunk) => {
      for (const frame of frames.push(chunk)) this.read(frame, events)
    })
    // Ignores the error of a client that vanishes, as the event 'close' follows.
    socket.on('error', () => {})
    socket.on('close', () => events.closed(this))
  }

  private read(frame: string, events: ClientEvents): void {
    let message: OutgoingMessage
    try {
      const json: unknown = JSON.parse(this.publicKey && this.keys ? decryptMessage(JSON.parse(frame), this.keys.privateKey) : frame)
      message = outgoingMessage.parse(json)
    } catch (error) {
      events.misfit(frame, String(error))
      return
    }
    events.message(this, message)
  }

  /** Confirms the registration in plain text. Later messages are encrypted if both sides want it. */
  register({ subscriptions, useEncryption, publicKey }: Outgoing<'RegisterClient'>): void {
    const encrypted = useEncryption && publicKey !== undefined && this.keys !== undefined
    this.subscriptions = new Set(subscriptions)
    this.send({
      type: 'ClientRegistered',
      serviceProductName: 'Orvel Control Service (simulated)',
      serviceVersion: '4.2.0',
      useEncryption: encrypted,
      publicKey: encrypted ? cryptoHelpers.rsa.keyObjectToBase64(this.keys.publicKey) : undefined,
    })
    if (encrypted) this.publicKey = cryptoHelpers.rsa.base64ToPublicKeyObject(publicKey)
  }

  send(message: IncomingMessage): void {
    if (message.type !== 'ClientRegistered' && !this.subscriptions.has(message.type)) return
    const text = JSON.stringify({ apiVersion: '1.0.0', ...message })
    this.socket.write(toFrame(this.publicKey ? JSON.stringify(encryptMessage(text, this.publicKey)) : text))
  }

  close(): void {
    this.socket.destroy()
  }
}
