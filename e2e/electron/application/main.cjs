const { app, BrowserWindow, ipcMain } = require('electron')
const { join } = require('node:path')

const page = join(__dirname, 'index.html')
const received = (globalThis.received = [])

if (app.requestSingleInstanceLock()) app.whenReady().then(open)
else app.exit(0)

app.on('second-instance', (_event, commandLine) => received.push(['second start', commandLine.at(-1)]))
app.on('window-all-closed', () => {})
app.on('render-process-gone', (_event, _page, { reason }) => received.push(['gone', reason]))

ipcMain.on('tell', (_event, ...values) => received.push(values))
ipcMain.on('ask', (event, value) => (event.returnValue = [received.length, value]))
ipcMain.handle('echo', (_event, value) => value)
ipcMain.handle('fail', () => {
  throw new Error('No luck')
})
ipcMain.handle('fail silently', () => Promise.reject())

function open() {
  const window = new BrowserWindow({
    show: false,
    titleBarStyle: 'hidden',
    titleBarOverlay: { height: 40 },
    webPreferences: { preload: join(__dirname, 'preload.cjs'), sandbox: false },
  })
  const { webContents } = window
  webContents.session.setPermissionRequestHandler((_page, permission, answer, { mediaTypes }) =>
    answer(permission === 'media' && mediaTypes?.join() === 'video'),
  )
  webContents.setWindowOpenHandler(() => ({ action: 'deny' }))
  webContents.on('will-navigate', (event) => {
    received.push(['navigation', event.url])
    event.preventDefault()
  })
  window.once('ready-to-show', () => window.show())
  window.loadFile(page, { hash: '/start' })
}
