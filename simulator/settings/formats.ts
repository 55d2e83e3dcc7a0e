import { isIPv4 } from 'node:net'
import { formatDaysString, parseDaysString } from '#shared/device-settings/power-schedule'

/** Formats that some settings demand of their texts. An empty text is always allowed. */
export const formats = {
  address: { fits: isIPv4, is: 'an IPv4 address' },
  country: { fits: (text: string) => /^[A-Z]{2}$/i.test(text), is: 'a country of two letters' },
  region: { fits: (text: string) => /^[A-Z][A-Z_]+$/.test(text), is: 'a country that devices know' },
  port: { fits: (text: string) => Number(text) > 0 && Number(text) < 65536, is: 'a port' },
  days: { fits: (text: string) => formatDaysString(parseDaysString(text)) === text, is: 'a list of weekdays' },
  time: { fits: (text: string) => /^(0[1-9]|1[0-2]):[0-5]\d[AP]M$/.test(text), is: 'a time' },
  url: { fits: (text: string) => /^(\w+:\/\/)?[\w-]+(\.[\w-]+)*(:\d+)?(\/\S*)?$/.test(text), is: 'an address' },
} satisfies Record<string, { fits: (text: string) => boolean; is: string }>

export type Format = keyof typeof formats
