import { net } from 'electron'

const TIMEOUT_MS = 30_000

/**
 * Asks a cloud through Electron's network, which knows a company's proxy and certificates; Node's knows neither. What
 * the sign-in windows keep in cookies stays out of it.
 */
export const request = (url: string, options: RequestInit = {}): Promise<Response> =>
  net.fetch(url, { ...options, credentials: 'omit', signal: AbortSignal.timeout(TIMEOUT_MS) })
