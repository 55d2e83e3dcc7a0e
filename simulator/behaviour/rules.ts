import { nameRules } from './names'
import type { Rule } from './writes'

/** By setting name; a setting without a rule keeps what is written to it. */
export const rules: Record<string, Rule | undefined> = { ...nameRules }
