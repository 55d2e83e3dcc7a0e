import { log } from '#shared/log'
import { type InstallationValues, withoutToken } from './installation-values'
import { ReadRegistryValuesFromKey } from './registry-reader'

const TAG = '[RegistryServiceWindows]'
const KEY = 'SOFTWARE\\Vexo\\Vexo Orvel Desktop'

const VALUE_NAMES = {
  acceptEula: 'acceptEula',
  tandrelVersion: 'TandrelVersion',
  Version: 'Version',
  noData: 'noData',
  preload: 'Preload',
  tenantToken: 'Tenant Token',
  launchMinimized: 'LaunchMinimized',
} satisfies InstallationValues

export async function readWindowsRegistryConfig(): Promise<InstallationValues> {
  const found = await ReadRegistryValuesFromKey(KEY, Object.values(VALUE_NAMES))
  const values: InstallationValues = Object.fromEntries(Object.entries(VALUE_NAMES).map(([field, name]) => [field, found[name]]))
  log.info(`${TAG} read config: ${JSON.stringify(withoutToken(values))}`)
  return values
}
