import type { Rule } from './writes'

const rename: Rule = ({ device, value, keep }) => {
  keep()
  device.record.productName = String(value) || device.record.originalProductName || device.record.productName
}

export const nameRules: Record<string, Rule> = { 'Custom Name': rename, 'General Device Name': rename }
