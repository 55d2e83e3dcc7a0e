import type { Request } from '#shared/ocs/request'

/** Sends a message to the device service, and returns whether it went out. What can't be sent now is dropped. */
export type Send = (message: Request) => boolean
