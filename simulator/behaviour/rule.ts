import type { Device } from '../device'
import type { Engine } from '../engine'

/** One write that a client asks for, as the rule of its setting sees it. */
export interface Write {
  engine: Engine
  device: Device
  value: unknown
  /** What was written to the members of a compound setting. */
  members: ReadonlyMap<string, unknown>
  /** Takes the written values over, as a setting without a rule does. */
  keep(): void
}

/** What a device does about a write besides, or instead of, remembering the value. */
export type Rule = (write: Write) => void
