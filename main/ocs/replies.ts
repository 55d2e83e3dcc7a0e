import type { IncomingMessage } from '#shared/ocs/messages'

export interface AwaitedReply {
  type: string
  /** When given, only a message about this device or setting answers. */
  deviceId?: string
  settingName?: string
  /** Passes over messages that answer something else. */
  counts?(message: IncomingMessage): boolean
}

interface Wait extends AwaitedReply {
  resolve(reply?: IncomingMessage): void
}

/**
 * Which answers to a write may belong to the one before, whose own was lost: any of them, or, once an answer has come that
 * could have been the lost one, only those that say the value was taken. These can be checked.
 */
type Doubt = 'any' | 'taken'

/** Tells whether a setting holds what was written to it, and nothing where the device doesn't say. */
type ReadBack = () => Promise<boolean | undefined>

interface Write {
  begin(): void
  resolve(reply?: IncomingMessage): void
}

/** After a sleep an answer may lie in the socket, which is read once all timers have run. */
const afterReading = (callback: () => void, ms: number) => setTimeout(() => setImmediate(callback), ms)

/** How often a setting is read that may not tell yet what it has taken. */
const READ_EVERY_MS = 1000

const keyOf = (deviceId?: string, settingName?: string): string => JSON.stringify([deviceId, settingName])

/** Requests that wait for a message of the service. */
export class ReplyWaits {
  private readonly waits = new Map<string, Set<Wait>>()
  /** By device and setting: the write under way, and those that wait for their turn. */
  private readonly writes = new Map<string, Write[]>()
  /** By device and setting. Each connection has its own. */
  private doubts = new Map<string, Doubt>()

  /** Resolves with the first message that fits, or with nothing once the time is over. */
  wait(awaited: AwaitedReply, timeoutMs: number): Promise<IncomingMessage | undefined> {
    const waits = this.waitsFor(awaited)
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
   * Sends a write and resolves with its answer, or with nothing once the time is over. An answer names only its device
   * and setting. So the writes of one setting go out one after another, and none while a late answer to the one before
   * could be taken for its own. After a lost answer, the next one counts only if the setting holds what was written.
   */
  write(
    awaited: AwaitedReply,
    timeoutMs: number,
    send: () => boolean,
    readBack: ReadBack = async () => undefined,
  ): Promise<IncomingMessage | undefined> {
    const setting = keyOf(awaited.deviceId, awaited.settingName)
    const turns = this.writes.get(setting) ?? []
    this.writes.set(setting, turns)
    return new Promise((resolve) => {
      const begin = async (): Promise<void> => {
        const { doubts } = this
        const doubt = doubts.get(setting)
        const isSent = send()
        const giveUp = afterReading(() => resolve(undefined), timeoutMs)
        // An answer that takes more than twice as long is taken for lost.
        const waitMs = isSent ? 2 * timeoutMs : timeoutMs
        const { reply, wasRefused } = doubt
          ? await this.waitForOwn(awaited, waitMs, readBack, doubt)
          : { reply: await this.wait(awaited, waitMs) }
        if (reply) doubts.delete(setting)
        else if (isSent) doubts.set(setting, wasRefused ? 'taken' : 'any')
        clearTimeout(giveUp)
        resolve(reply)
        turns.shift()
        if (turns[0]) turns[0].begin()
        else this.writes.delete(setting)
      }
      turns.push({ begin: () => void begin(), resolve })
      if (turns.length === 1) void begin()
    })
  }

  /** The first answer that can't be the lost one of an earlier write. */
  private async waitForOwn(awaited: AwaitedReply, waitMs: number, readBack: ReadBack, doubt: Doubt) {
    const deadline = Date.now() + waitMs
    const { doubts } = this
    const waits = this.waitsFor(awaited)
    // They may come together, or while the setting is read.
    const replies: IncomingMessage[] = []
    const collector: Wait = { ...awaited, resolve: (reply) => void (reply && replies.push(reply)) }
    waits.add(collector)
    let taken: IncomingMessage | undefined
    let wasRefused = false
    try {
      while (Date.now() < deadline && doubts === this.doubts) {
        if (replies.length === 0) await this.wait(awaited, taken ? READ_EVERY_MS : deadline - Date.now())
        const reply = replies.shift()
        if (!reply && !taken) break
        const isRefusal = reply !== undefined && !('status' in reply && reply.status)
        const isHeld = await readBack()
        if (isHeld === undefined || (isRefusal && doubt === 'taken')) return { reply: reply ?? taken }
        if (isRefusal) wasRefused = true
        else taken = reply ?? taken
        if (taken && isHeld) return { reply: taken }
      }
      return { wasRefused }
    } finally {
      waits.delete(collector)
    }
  }

  private waitsFor({ type }: AwaitedReply): Set<Wait> {
    const waits = this.waits.get(type) ?? new Set()
    this.waits.set(type, waits)
    return waits
  }

  /** Answers every request that the message fits; false when none ever waited for its type. */
  answer(message: IncomingMessage): boolean {
    const waits = this.waits.get(message.type)
    if (!waits) return false
    const { deviceId, settingName } = { settingName: 'setting' in message ? message.setting.name : undefined, ...message } as AwaitedReply
    let isAwaited = false
    for (const wait of waits) {
      const fits =
        (wait.deviceId === undefined || wait.deviceId === deviceId) &&
        (wait.settingName === undefined || wait.settingName === settingName) &&
        (wait.counts?.(message) ?? true)
      if (fits) wait.resolve(message)
      isAwaited ||= fits
    }
    // The lost answer to a write, which nobody can mistake any more.
    if (!isAwaited && message.type === 'DeviceSettingUpdated') this.doubts.delete(keyOf(deviceId, settingName))
    return true
  }

  /** Answers all with nothing. */
  end(): void {
    this.doubts = new Map()
    for (const turns of this.writes.values()) for (const write of turns.splice(1)) write.resolve()
    for (const waits of this.waits.values()) for (const wait of waits) wait.resolve()
  }
}
