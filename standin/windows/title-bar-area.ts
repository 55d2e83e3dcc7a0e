/** The width that the window's buttons take. */
const BUTTONS = 138

/**
 * Only installed web applications get the area beside the window's buttons from Chromium, so that it's handed over as
 * variables.
 */
export const withTitleBarArea = (styles: string, height: number): string =>
  `${styles.replace(/env\(\s*titlebar-area-/g, 'var(--titlebar-area-')}
:root{--titlebar-area-x:0px;--titlebar-area-y:0px;--titlebar-area-width:calc(100vw - ${BUTTONS}px);--titlebar-area-height:${height}px}`
