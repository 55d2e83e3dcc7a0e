import type { Device } from '../device'
import type { Engine } from '../engine'

/** A client's write, as the rule of the setting receives it. */
export interface Write {
  engine: Engine
  device: Device
  value: unknown
  /** What was written to the members of a compound setting. */
  members: ReadonlyMap<string, unknown>
  /** Stores the written values. Settings without a rule do only this. */
  keep(): void
}

/** What a device does when a setting is written, besides storing the value or instead. */
export type Rule = (write: Write) => void
