// Loaded into the application under measurement: tells when its window could be used, and closes it on demand.
const { app, BrowserWindow } = require('electron')

const PAINTED = `new Promise((tell) => {
  new PerformanceObserver((list) => {
    const [paint] = list.getEntriesByName('first-contentful-paint')
    if (paint) tell(performance.timeOrigin + paint.startTime)
  }).observe({ type: 'paint', buffered: true })
})`

app.on('browser-window-created', (_event, window) => {
  const shown = new Promise((tell) => window.once('show', () => tell(Date.now())))
  const painted = new Promise((tell) => window.webContents.once('dom-ready', () => tell(window.webContents.executeJavaScript(PAINTED))))
  Promise.all([shown, painted]).then((times) => process.send(Math.max(...times)))
})
process.on('message', () => BrowserWindow.getAllWindows().forEach((window) => window.close()))
