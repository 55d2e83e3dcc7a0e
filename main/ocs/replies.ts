import type { IncomingMessage } from '#shared/ocs/messages'

export interface AwaitedReply {
  type: string
  /** When given, only a message about this device or setting answers. */
  deviceId?: string
  settingName?: string
  /** A further condition that the message must meet. */
  counts?(message: IncomingMessage): boolean
}

interface Wait extends AwaitedReply {
  resolve(reply?: IncomingMessage): void
}

interface Write {
  begin(): void
  resolve(reply?: IncomingMessage): void
}

/** A timeout that has the socket read first: after the computer has slept, the answer may already be there. */
const afterReading = (callback: () => void, ms: number) => setTimeout(() => setImmediate(callback), ms)

/** Requests that wait for a message of the service. */
export class ReplyWaits {
  private readonly waits = new Map<string, Set<Wait>>()
  /** For each setting of a device: the write under way, and those that wait for their turn. */
  private readonly writes = new Map<string, Write[]>()

  /** Resolves with the first message that fits, or with nothing once the time is over. */
  wait(awaited: AwaitedReply, timeoutMs: number): Promise<IncomingMessage | undefined> {
    const waits = this.waits.get(awaited.type) ?? new Set()
    this.waits.set(awaited.type, waits)
    return new Promise((done) => {
      const wait: Wait = {
        ...awaited,
        resolve(reply) {
          clearTimeout(timer)
          waits.delete(wait)
          done(reply)
        },
      }
      const timer = afterReading(() => wait.resolve(), timeoutMs)
      waits.add(wait)
    })
  }

  /**
   * Sends a write and resolves with its answer, or with nothing once the time is over. Writes of one setting are sent one
   * after another: an answer names only the setting, and could be taken for that of another write.
   */
  write(awaited: AwaitedReply, timeoutMs: number, send: () => void): Promise<IncomingMessage | undefined> {
    const setting = JSON.stringify([awaited.deviceId, awaited.settingName])
    const turns = this.writes.get(setting) ?? []
    this.writes.set(setting, turns)
    return new Promise((resolve) => {
      const begin = async (): Promise<void> => {
        send()
        const giveUp = afterReading(() => resolve(undefined), timeoutMs)
        // After twice the timeout the answer counts as lost, and the next write is sent.
        resolve(await this.wait(awaited, 2 * timeoutMs))
        clearTimeout(giveUp)
        turns.shift()
        if (turns[0]) turns[0].begin()
        else this.writes.delete(setting)
      }
      turns.push({ begin: () => void begin(), resolve })
      if (turns.length === 1) void begin()
    })
  }

  /** Answers every request that the message fits; false when none ever waited for its type. */
  answer(message: IncomingMessage): boolean {
    const waits = this.waits.get(message.type)
    if (!waits) return false
    const { deviceId, settingName } = { settingName: 'setting' in message ? message.setting.name : undefined, ...message } as AwaitedReply
    for (const wait of waits) {
      const fits =
        (wait.deviceId === undefined || wait.deviceId === deviceId) &&
        (wait.settingName === undefined || wait.settingName === settingName) &&
        (wait.counts?.(message) ?? true)
      if (fits) wait.resolve(message)
    }
    return true
  }

  /** Ends all requests without an answer. */
  end(): void {
    for (const turns of this.writes.values()) for (const write of turns.splice(1)) write.resolve()
    for (const waits of this.waits.values()) for (const wait of waits) wait.resolve()
  }
}
