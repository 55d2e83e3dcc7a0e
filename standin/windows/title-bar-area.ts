/** The width of the window's buttons in pixels. */
const BUTTONS = 138

/**
 * Gives a style sheet variables with the area beside the window's buttons. Chromium itself tells this area only to
 * installed web applications.
 */
export const withTitleBarArea = (styles: string, height: number): string =>
  `${styles.replace(/env\(\s*titlebar-area-/g, 'var(--titlebar-area-')}
:root{--titlebar-area-x:0px;--titlebar-area-y:0px;--titlebar-area-width:calc(100vw - ${BUTTONS}px);--titlebar-area-height:${height}px}`
