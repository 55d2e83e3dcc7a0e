// Runs Quorra's host for `npm start`. Shows the page as it was built last, and has the next host show the same window.
const { app, BrowserWindow } = require('electron')
const { readFileSync } = require('node:fs')
const { join } = require('node:path')

/** How the window is to be shown, until that has happened. The host before this one has told it, unless this is the first. */
let awaited = JSON.parse(process.env.LAST_WINDOW ?? '{ "appearance": "show" }')

/** Finds Quorra's own window, not those of sign-in pages. */
const findWindow = () => BrowserWindow.getAllWindows().find(({ webContents }) => webContents.getURL().startsWith('file:'))

/** Names the call that shows a new window as this one is shown now. None of them takes the focus. */
function appearanceOf(window) {
  if (window.isMinimized()) return 'minimize'
  if (window.isMaximized()) return 'maximize'
  return window.isVisible() ? 'showInactive' : undefined
}

/** Reads what the built page loads: its code and, after that, its styles. */
const readPage = () => readFileSync(join(app.getAppPath(), 'dist', 'renderer', 'main_window', 'index.html'), 'utf8').split(/([^"]+\.css)/)
let [shownCode] = readPage()

/** Shows the page as it is built now. It isn't reloaded for new styles alone, so that an open dialog stays. */
function showPage(window) {
  const [code, styles] = readPage()
  const isNew = code !== shownCode
  shownCode = code
  if (isNew) return window?.webContents.reload()
  window?.webContents.executeJavaScript(`document.querySelector('link').href = '${styles}'`).catch(() => {})
}

/** Tells the start script how the next host is to show the window. */
function tellWindow(then) {
  const window = findWindow()
  const state = window ? { url: window.webContents.getURL(), bounds: window.getNormalBounds(), appearance: appearanceOf(window) } : {}
  process.send(JSON.stringify(awaited ?? state), then)
}

process.on('message', (order) => (order === 'show' ? showPage(findWindow()) : tellWindow(() => app.quit())))
process.on('disconnect', () => app.quit())

app.once('browser-window-created', (_event, window) => {
  const { loadURL, show, focus } = window
  const { url, bounds, appearance } = awaited
  if (url) window.loadURL = () => loadURL.call(window, url)
  if (bounds) window.setBounds(bounds)
  // Quorra shows its window and gives it the focus, which would disturb whoever is writing code.
  window.show = () => {
    awaited = undefined
    window.show = show
    if (appearance) window[appearance]()
  }
  window.focus = () => (window.focus = focus)
  // On macOS Quorra may start without showing its window, which would then be gone after each change.
  if (appearance !== 'show') window.webContents.once('did-finish-load', () => setTimeout(() => awaited && window.show(), 1000))
  // Tells of each new route, as a host that a debugger has paused is killed without an answer.
  window.webContents.on('did-navigate-in-page', () => tellWindow())
})

app.on('browser-window-created', (_event, window) => {
  // React reports mistakes here.
  window.webContents.on('console-message', ({ level, message }) => level === 'error' && console.error(message))
})

require(join(app.getAppPath(), 'dist', 'main', 'index.cjs'))
