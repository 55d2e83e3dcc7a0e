import type { Rule } from './writes'

export const monitorRules: Record<string, Rule> = {
  'Display Brightness': ({ device, value, keep }) => {
    keep()
    device.know({ 'Display Power Consumption': `${Math.round(12 + Number(value) * 0.29)} W` })
  },
  'Display Custom RGB': ({ device, keep }) => {
    keep()
    device.know({ 'Display Traditional': 'Custom RGB' })
  },
}
