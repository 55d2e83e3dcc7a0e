/** The `apiVersion` of every message to the device service. */
export const API_VERSION = '1.0.0'

/** The cloud environments that the device service can work with. */
export const VALID_ENVIRONMENTS = ['Production', 'Staging', 'Development', 'Custom'] as const
export type EnvironmentName = (typeof VALID_ENVIRONMENTS)[number]
