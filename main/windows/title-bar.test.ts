import type { BrowserWindow } from 'electron'
import { expect, test, vi } from 'vitest'
import { handleThemeUpdate } from './title-bar'

test.each([
  ['darkens with a dimmed page', { dimmed: true }, ['#202020', '#FEFEFE'], ['#0a0a0a', '#4c4c4c'], '#4c4c4c'],
  [
    'keeps the colours of high contrast',
    { dimmed: true, highContrastActive: true },
    ['#202020', '#FEFEFE'],
    ['#202020', '#FEFEFE'],
    '#fefefe',
  ],
  ['takes colours that it cannot convert as they are', {}, ['Canvas', 'ButtonText'], ['Canvas', 'ButtonText'], undefined],
])('the title bar %s', (_what, flags, [color, symbolColor], [shownColor, shownSymbolColor], accentColor) => {
  const window = { setTitleBarOverlay: vi.fn(), setAccentColor: vi.fn() }
  handleThemeUpdate(window as unknown as BrowserWindow, { color, symbolColor, ...flags })
  expect(window.setTitleBarOverlay).toHaveBeenCalledWith({
    color: shownColor,
    symbolColor: shownSymbolColor,
    height: 40,
  })
  expect(window.setAccentColor.mock.calls).toEqual(accentColor ? [[accentColor]] : [])
})
