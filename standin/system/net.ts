import type * as Electron from 'electron'
import { app } from '../app'

/** Kept from the start, so that a test can take Node's own way out from the application, as a company's proxy does. */
const fetchNow = globalThis.fetch

/** Chromium's network, which has no command for requests of the host. Node's stands in for it. */
export const net = {
  async fetch(address: string, options?: RequestInit): Promise<Response> {
    app.demandReady('Cannot use the network')
    return fetchNow(address, options)
  },
} satisfies Partial<Electron.Net>
