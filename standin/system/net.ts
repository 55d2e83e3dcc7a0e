import type * as Electron from 'electron'
import { app } from '../app'

/** Node's `fetch`. A test makes the global one fail later, to see that the application uses Electron's. */
const fetchNow = globalThis.fetch

/** Uses Node's network in the place of Chromium's, which the host can't reach. */
export const net = {
  async fetch(address: string, options?: RequestInit): Promise<Response> {
    app.demandReady('Cannot use the network')
    return fetchNow(address, options)
  },
} satisfies Partial<Electron.Net>
