// Steers the simulated device service while it runs: node scripts/simulate.mjs detach Headset
import { readFileSync } from 'node:fs'
import { connect } from 'node:net'
import { homedir } from 'node:os'
import { join } from 'node:path'

const shared =
  process.env.ALLUSERSPROFILE ??
  (process.platform === 'darwin' ? join(homedir(), 'Library', 'Application Support') : '')
let address
try {
  address = readFileSync(join(shared, 'Vexo', 'Orvel Control Service', 'SimulatorControl'), 'utf8')
} catch {
  console.error(
    'No simulated service runs here. Start it with npm start, or set ALLUSERSPROFILE to the folder it uses.',
  )
  process.exit(1)
}
const socket = connect(address)
socket.on('error', ({ message }) => {
  console.error(`The simulated service doesn't answer: ${message}`)
  process.exit(1)
})
socket.end(JSON.stringify(process.argv.slice(2)))
socket.pipe(process.stdout)
socket.on('end', () => console.log())
