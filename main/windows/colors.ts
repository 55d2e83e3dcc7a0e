type Rgb = [red: number, green: number, blue: number]

const clamp = (value: number, most: number) => Math.min(Math.max(value, 0), most)

const toHex = (channels: number[]) => `#${channels.map((channel) => Math.round(channel).toString(16).padStart(2, '0')).join('')}`

/** The first three parts of a colour function's arguments; the alpha doesn't count. */
function firstThreeParts(color: string): [string, string, string] | undefined {
  const parts = color
    .slice(color.indexOf('(') + 1, color.lastIndexOf(')'))
    .split(',')
    .map((part) => part.trim())
  const [first, second, third] = parts
  return first && second && third ? [first, second, third] : undefined
}

function parseRgbColor(color: string): string | undefined {
  const channels = firstThreeParts(color)?.map((part) =>
    part.endsWith('%') ? (clamp(Number(part.slice(0, -1)), 100) / 100) * 255 : clamp(Number(part), 255),
  )
  return channels?.every(Number.isFinite) ? toHex(channels) : undefined
}

const toFraction = (part: string) => (part.endsWith('%') ? Number(part.slice(0, -1)) / 100 : Number(part))

function parseHslColor(color: string): string | undefined {
  const parts = firstThreeParts(color.trim().toLowerCase())
  if (!parts) return undefined
  const degrees = Number(parts[0].replace(/deg$/, ''))
  const [saturation, lightness] = [toFraction(parts[1]), toFraction(parts[2])]
  if (![degrees, saturation, lightness].every(Number.isFinite)) return undefined

  const hue = ((degrees % 360) + 360) % 360
  const chroma = (1 - Math.abs(2 * lightness - 1)) * saturation
  const x = chroma * (1 - Math.abs(((hue / 60) % 2) - 1))
  const sectors: Rgb[] = [
    [chroma, x, 0],
    [x, chroma, 0],
    [0, chroma, x],
    [0, x, chroma],
    [x, 0, chroma],
    [chroma, 0, x],
  ]
  const lowest = lightness - chroma / 2
  return toHex(sectors[Math.floor(hue / 60)]!.map((value) => clamp((value + lowest) * 255, 255)))
}

/** Turns a CSS colour of the forms #rgb, rgb() or hsl() into #rrggbb. */
export function normalizeColorToHex(text: string | undefined): string | undefined {
  const color = text?.trim().toLowerCase() ?? ''
  if (/^#[\da-f]{3,4}$/.test(color)) return `#${[...color.slice(1, 4)].map((digit) => digit + digit).join('')}`
  if (/^#([\da-f]{6}|[\da-f]{8})$/.test(color)) return color.slice(0, 7)
  if (/^rgba?\(.*\)$/.test(color)) return parseRgbColor(color)
  if (/^hsla?\(.*\)$/.test(color)) return parseHslColor(color)
  return undefined
}

/** A colour that can't be read stays as it is. */
export function darkenColor(text: string, amount = 0.5): string {
  const color = normalizeColorToHex(text)
  if (!color) return text
  const channels = [1, 3, 5].map((at) => parseInt(color.slice(at, at + 2), 16))
  return toHex(channels.map((channel) => channel * (1 - clamp(amount, 1))))
}
