import { answer } from './answers'
import { watchClock } from './behaviour/monitor'
import { settle, start } from './behaviour/start'
import { castDevice, type CastName, everyone } from './cast'
import type { Device } from './device'
import { Engine } from './engine'
import { type Folders, install, type Installation, machineFolders } from './link/files'
import { steer, type Steering } from './steering'

export interface SimulatedServiceOptions {
  /** Where the application under test looks for the service; this machine's folders when absent. */
  folders?: Folders
  /** Names from `simulator/cast`, or a test's own devices; all but `catalogue` when absent. */
  devices?: (CastName | Device)[]
  encryption?: boolean
  /** How many times faster than real devices the simulated ones are. */
  speed?: number
  port?: number
  installation?: Installation
}

export interface SimulatedService extends Steering {
  readonly port: number
  /** How many clients are connected. */
  readonly connections: number
  stop(): Promise<void>
  /** Stops the service, as a crash or an update of it would, and starts it anew, on another port unless one is given. */
  restart(port?: number): Promise<void>
}

/** Starts a device service in this process, which behaves like the real one unless a test steers it. */
export async function startSimulatedService(options: SimulatedServiceOptions = {}): Promise<SimulatedService> {
  const { folders = machineFolders(), devices = everyone, encryption = true, speed = 1, port, installation = {} } = options
  const ownDevices = devices.map((device) => (typeof device === 'string' ? castDevice(device) : device))
  const engine = new Engine({ folders, devices: ownDevices, encryption, speed }, { answer, settle, start, watchClock })
  await install(folders, installation)
  await engine.start(port)
  return {
    ...steer(engine),
    get port() {
      return engine.port
    },
    get connections() {
      return engine.connections
    },
    stop: () => engine.stop(),
    restart: async (newPort) => {
      await engine.stop()
      await engine.start(newPort)
    },
  }
}
