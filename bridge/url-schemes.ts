/** Whether the system may open an address; the bridge and the host both ask. */
export const hasAllowedScheme = (url: unknown): url is string => typeof url === 'string' && /^(https?|mailto):/i.test(url)
