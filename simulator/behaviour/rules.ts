import { administrationRules } from './administration'
import { cameraRules } from './camera'
import { identityRules } from './identity'
import { monitorRules } from './monitor'
import { networkRules } from './network'
import { powerRules } from './power'
import { soundRules } from './sound'
import type { Rule } from './writes'

/** By setting name; a setting without a rule keeps what is written to it. */
export const rules: Record<string, Rule | undefined> = {
  ...identityRules,
  ...powerRules,
  ...soundRules,
  ...cameraRules,
  ...monitorRules,
  ...networkRules,
  ...administrationRules,
}
