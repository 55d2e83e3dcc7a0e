import type { IncomingMessage } from '#shared/ocs/messages'

interface AwaitedReply {
  type: string
  /** When given, only a message about this device or setting answers. */
  deviceId?: string
  settingName?: string
}

interface Wait extends AwaitedReply {
  resolve(reply?: IncomingMessage): void
}

/** The page's requests that wait for a message of the service. */
export class ReplyWaits {
  private readonly waits = new Map<string, Set<Wait>>()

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
      const timer = setTimeout(() => wait.resolve(), timeoutMs)
      waits.add(wait)
    })
  }

  /** Answers every request that the message fits; false when none ever waited for its type. */
  answer(message: IncomingMessage): boolean {
    const waits = this.waits.get(message.type)
    if (!waits) return false
    const { deviceId, settingName } = message as AwaitedReply
    for (const wait of waits) {
      const fits =
        (wait.deviceId === undefined || wait.deviceId === deviceId) && (wait.settingName === undefined || wait.settingName === settingName)
      if (fits) wait.resolve(message)
    }
    return true
  }

  /** Answers all with nothing. */
  end(): void {
    for (const waits of this.waits.values()) for (const wait of waits) wait.resolve()
  }
}
