import { administrationRules } from './administration'
import { cameraRules } from './camera'
import { certificateRules } from './certificates'
import { configurationRules } from './configuration'
import { identityRules } from './identity'
import { monitorRules } from './monitor'
import { powerRules } from './power'
import { proxyRules } from './proxy'
import type { Rule } from './rule'
import { serverRules } from './servers'
import { soundRules } from './sound'
import { wifiRules } from './wifi'
import { wiredRules } from './wired'

/** The rules by the names of their settings. A setting without a rule keeps what is written to it. */
export const rules: Record<string, Rule | undefined> = {
  ...identityRules,
  ...powerRules,
  ...soundRules,
  ...cameraRules,
  ...monitorRules,
  ...wiredRules,
  ...wifiRules,
  ...proxyRules,
  ...serverRules,
  ...administrationRules,
  ...certificateRules,
  ...configurationRules,
}
