import { isUnanswered, slewDeviceSetting } from '#shared/ocs/requests'

/** By how much a setting of the camera changes at each step; the sign is the direction. */
export interface Move {
  settingName: string
  value: number
}

const HOLD_BUTTON_INITIAL_DELAY_MS = 150
const HOLD_BUTTON_REPEAT_FREQUENCY_MS = 25
const REPEAT_STOP_MS = 1000

/**
 * Moves one camera. Once told to move, a camera does so until it is told to stop: a stop that gets lost would run it to
 * its limit. So it is told to stop whatever becomes of the page, again and again until it answers, and to start anew
 * only after that.
 */
export class CameraMovement {
  /** What the user wants now. */
  private wanted?: Move
  /** What the camera does. */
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
    const askToStop = () => slewDeviceSetting(this.deviceId, settingName, 0, 0, false)
    const repeat = setInterval(() => void askToStop(), REPEAT_STOP_MS)
    try {
      // Answers don't say what they answer: the first ones belong to the requests to start that are still open.
      for (let answers = this.unansweredStarts; answers >= 0; answers--) if (isUnanswered(await askToStop())) break
    } finally {
      clearInterval(repeat)
      this.isStopping = false
      this.current = undefined
      this.follow()
    }
  }
}
