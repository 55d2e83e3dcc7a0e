import { isHighContrastDarkTheme } from './high-contrast'
import { theme, type ThemeSide, type ThemeToken } from './theme'

export type ContrastMode = 'none' | 'macos' | 'windows'

const INVERSE_KEYWORD: Record<string, string> = {
  Canvas: 'CanvasText',
  CanvasText: 'Canvas',
  Highlight: 'HighlightText',
  HighlightText: 'Highlight',
  ButtonFace: 'ButtonText',
  ButtonText: 'ButtonFace',
  GrayText: 'Canvas',
}

/** "uiBackground" becomes "--ui-background". */
const convertKeyToCssVar = (key: string) => '--' + key.replace(/[A-Z]/g, (letter) => '-' + letter).toLowerCase()

const isAlert = (token: string) => token.includes('alerts')

/** Black or white under increased contrast; tokens that are neither surface nor text keep their colour. */
function contrastColor(token: ThemeToken, side: ThemeSide): string {
  const [surface, text] = side === 'dark' ? ['#000000', '#FFFFFF'] : ['#FFFFFF', '#000000']
  if (isAlert(token)) return theme[token][side]
  if (/Background|ui/.test(token)) return surface
  return /[tT]ext/.test(token) ? text : theme[token][side]
}

export function applyTheme(side: ThemeSide, contrast: ContrastMode): void {
  const root = document.documentElement
  const other = side === 'dark' ? 'light' : 'dark'
  const alertSide = contrast === 'windows' && isHighContrastDarkTheme() ? 'dark' : 'light'

  for (const token of Object.keys(theme) as ThemeToken[]) {
    const { light, dark, forced } = theme[token]
    const name = convertKeyToCssVar(token)
    const set = (value: string, inverted: string, darkValue: string, lightValue: string) => {
      root.style.setProperty(name, value)
      root.style.setProperty(`${name}-inverted`, inverted)
      root.style.setProperty(`${name}-dark`, darkValue)
      root.style.setProperty(`${name}-light`, lightValue)
    }
    if (contrast === 'none') set(theme[token][side], theme[token][other], dark, light)
    else if (contrast === 'macos') set(contrastColor(token, side), theme[token][other], dark, light)
    else if (isAlert(token)) set(theme[token][alertSide], theme[token][other], dark, light)
    else set(forced, INVERSE_KEYWORD[forced] ?? 'CanvasText', forced, forced)
  }

  const mix = (color: string, share: number, into: string) => `color-mix(in srgb, ${color} ${share}%, ${into} ${100 - share}%)`
  const dark = side === 'dark'
  root.style.setProperty('--ui-primary-hover', mix(theme.uiPrimary[side], dark ? 90 : 95, 'black'))
  root.style.setProperty('--menu-item-hover', mix(theme.uiBackground[side], dark ? 85 : 90, dark ? 'white' : 'black'))

  root.dataset.theme = side
  root.dataset.highContrast = contrast
  root.dataset.forcedColors = String(contrast === 'windows')
  root.style.accentColor = contrast === 'windows' ? 'Highlight' : 'var(--ui-accent)'
}
