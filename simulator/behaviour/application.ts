import type { Incoming, Outgoing } from '#shared/ocs/messages'
import type { Engine } from '../engine'

const total = 184_320_000
const parts = 20

/** Reports every step of an update of Quorra itself. It fails in the end, as there is no installer here. */
export async function updateApplication(engine: Engine, { component }: Outgoing<'ExecuteSoftwareUpdate'>): Promise<void> {
  const tell = async (ms: number, news: Omit<Incoming<'SoftwareUpdateExecutionStatus'>, 'type' | 'component'>): Promise<void> => {
    engine.send({ type: 'SoftwareUpdateExecutionStatus', component, ...news })
    await engine.wait(ms)
  }
  await tell(1000, { status: 'Pending' })
  for (let part = 0; part <= parts; part++) {
    await tell(250, { status: 'Downloading', softwareTotalSize: total, softwareDownloadedSize: (total / parts) * part })
  }
  await tell(6000, { status: 'Installing', softwareTotalSize: total, softwareDownloadedSize: total })
  await tell(0, { status: 'Error', softwareUpdateErrorReason: 'The simulated service has nothing to install.' })
}
