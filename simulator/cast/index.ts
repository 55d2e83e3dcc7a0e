import type { Device } from '../device'
import { camera, videoBar } from './cameras'
import { dock, managedDock, monitor } from './desk'
import { base, chargeCase, deskPhone, dongle, earbuds, formerHeadset, headset, speaker, stuckHeadset } from './headsets'

/** Every simulated device under the name by which a test or a command line picks it. */
export const cast = {
  headset,
  base,
  earbuds,
  chargeCase,
  dongle,
  camera,
  videoBar,
  monitor,
  dock,
  managedDock,
  deskPhone,
  speaker,
  stuckHeadset,
  formerHeadset,
} satisfies Record<string, () => Device>

export type CastName = keyof typeof cast

export const everyone = Object.keys(cast) as CastName[]
