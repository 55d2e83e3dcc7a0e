const ALLOWED = ['http:', 'https:', 'mailto:']

/** Whether the system may open an address; the bridge and the host both ask. */
export const hasAllowedScheme = (url: unknown): url is string => typeof url === 'string' && ALLOWED.some((scheme) => url.startsWith(scheme))
