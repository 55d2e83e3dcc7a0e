// A headset of no particular product, for devices whose picture isn't known.
const draw = (light: string, mid: string, dark: string, shadow: string) => `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 140">
  <defs>
    <linearGradient id="band" x2="1" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient>
    <linearGradient id="cup" x2=".6" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${mid}"/></linearGradient>
    <radialGradient id="floor"><stop stop-color="${shadow}" stop-opacity=".35"/><stop offset="1" stop-color="${shadow}" stop-opacity="0"/></radialGradient>
  </defs>
  <ellipse cx="120" cy="127" rx="72" ry="8" fill="url(#floor)"/>
  <path d="M76 80V62a44 44 0 0 1 88 0v18h-9V63a35 35 0 0 0-70 0v17z" fill="url(#band)"/>
  <rect x="83" y="70" width="14" height="46" rx="7" fill="${dark}"/>
  <rect x="143" y="70" width="14" height="46" rx="7" fill="${dark}"/>
  <rect x="66" y="66" width="22" height="54" rx="11" fill="url(#cup)"/>
  <rect x="152" y="66" width="22" height="54" rx="11" fill="url(#cup)"/>
  <rect x="70" y="74" width="3" height="28" rx="1.5" fill="#fff" opacity=".35"/>
  <circle cx="163" cy="110" r="2" fill="#3b82f6"/>
</svg>`

const asAddress = (drawing: string) => `data:image/svg+xml,${encodeURIComponent(drawing.replace(/\n\s*/g, ''))}`

const onDark = asAddress(draw('#A9B2BE', '#7B8593', '#5D6672', '#000'))
const onLight = asAddress(draw('#98A2AF', '#6B7582', '#4A515B', '#1A2230'))

export const getPlaceholderImage = (dark: boolean): string => (dark ? onDark : onLight)
