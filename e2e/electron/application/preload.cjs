const { contextBridge, ipcRenderer, webUtils } = require('electron')
const { readFileSync } = require('node:fs')

contextBridge.exposeInMainWorld('shell', {
  tell: (...values) => ipcRenderer.send('tell', ...values),
  ask: (value) => ipcRenderer.sendSync('ask', value),
  invoke: (channel, value) => ipcRenderer.invoke(channel, value),
  hear: (listener) => ipcRenderer.on('push', (_event, ...values) => listener(...values)),
  read: (path) => readFileSync(path, 'utf8'),
  pathOf: (file) => webUtils.getPathForFile(file),
})
