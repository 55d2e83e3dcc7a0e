// Steers the simulated device service while it runs: node scripts/simulate.mjs detach Headset
import { existsSync, readFileSync } from 'node:fs'
import { connect } from 'node:net'
import { ownFolders, serviceFile } from './folders.mjs'

const addressFile = [process.env, ownFolders()].map((env) => serviceFile(env, 'SimulatorControl')).find(existsSync)
if (!addressFile) {
  console.error('No simulated service runs here. Start it with npm start.')
  process.exit(1)
}
const socket = connect(readFileSync(addressFile, 'utf8'))
socket.on('error', ({ message }) => {
  console.error(`The simulated service doesn't answer: ${message}`)
  process.exit(1)
})
socket.write(`${JSON.stringify(process.argv.slice(2))}\n`)
socket.pipe(process.stdout)
socket.on('end', () => console.log())
