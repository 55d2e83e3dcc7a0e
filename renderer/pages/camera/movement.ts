import { isUnanswered, type SettingWriteResult, slewDeviceSetting } from '../../ocs/requests'

/** A movement: the camera's setting, and by how much it changes at each step. The sign is the direction. */
export interface Move {
  settingName: string
  value: number
}

const HOLD_BUTTON_INITIAL_DELAY_MS = 150
const HOLD_BUTTON_REPEAT_FREQUENCY_MS = 25
const REPEAT_STOP_MS = 1000
const STOP_WAIT_MS = 10_000

const pause = () => new Promise((resolve) => setTimeout(resolve, REPEAT_STOP_MS))

/**
 * Moves one camera. A camera moves on until it is told to stop, so a lost request to stop would let it run to its limit.
 * That request is therefore repeated until the camera obeys, for up to ten seconds. The next movement begins only then.
 */
export class CameraMovement {
  /** The movement that the user wants now. */
  private wanted?: Move
  /** The movement that the camera makes, until it has stopped. */
  private current?: Move
  private isStopping = false
  private speedUp?: ReturnType<typeof setTimeout>
  private unansweredStarts = 0

  constructor(private readonly deviceId: string) {}

  start(move: Move): void {
    this.wanted = move
    this.follow()
  }

  end(): void {
    this.wanted = undefined
    this.follow()
  }

  private follow(): void {
    if (this.isStopping || this.current === this.wanted) return
    if (this.current) void this.stop(this.current)
    else if (this.wanted) this.begin(this.wanted)
  }

  private begin(move: Move): void {
    this.current = move
    const slew = async (rate: number) => {
      this.unansweredStarts++
      await slewDeviceSetting(this.deviceId, move.settingName, move.value, rate, true)
      this.unansweredStarts--
    }
    void slew(HOLD_BUTTON_INITIAL_DELAY_MS)
    this.speedUp = setTimeout(() => void slew(HOLD_BUTTON_REPEAT_FREQUENCY_MS), 2 * HOLD_BUTTON_INITIAL_DELAY_MS)
  }

  private async stop({ settingName }: Move): Promise<void> {
    this.isStopping = true
    clearTimeout(this.speedUp)
    const givesUpAt = Date.now() + STOP_WAIT_MS
    // How many of the next answers belong to earlier requests to start. The answers themselves don't name their request.
    let startAnswers = this.unansweredStarts
    try {
      while (Date.now() < givesUpAt) {
        const answer = await this.askToStop(settingName)
        if (startAnswers-- > 0 && !isUnanswered(answer)) continue
        if (answer.status || Date.now() >= givesUpAt) break
        await pause()
      }
    } finally {
      this.isStopping = false
      this.current = undefined
      this.follow()
    }
  }

  /** Asks the camera to stop, and repeats that every second while it doesn't answer. */
  private async askToStop(settingName: string): Promise<SettingWriteResult> {
    const ask = () => slewDeviceSetting(this.deviceId, settingName, 0, 0, false)
    const repeat = setInterval(() => void ask(), REPEAT_STOP_MS)
    try {
      return await ask()
    } finally {
      clearInterval(repeat)
    }
  }
}
