const isThisMachine = (host: string): boolean => /^(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/.test(host)

/** An address in a cloud. What never leaves the machine needs no encryption, and could have no certificate. */
export function cloudUrl(host: string, path: string): string {
  // Without one the path would be taken for it, and be sent the tokens.
  if (!host) throw new Error('No cloud is known')
  return `${isThisMachine(host) ? 'http' : 'https'}://${host}${path}`
}

/** For the log: a query may carry a code that is worth a token. */
export const withoutQuery = (url: string): string => url.replace(/[?#].*/s, '')
