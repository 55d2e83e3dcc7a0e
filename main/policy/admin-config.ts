import { existsSync } from 'node:fs'
import { log } from '#shared/log'
import { type AdminConfig, defaultAdminConfig } from '#shared/slices/adminConfig'
import { patiently } from '../system/keep-trying'
import { readText } from '../system/read'
import { getProgramFilePath } from '../system/service-folders'

const TAG = '[AdminConfigSync]'
const FILE_NAME = 'appsettings-Admin.json'

/** Fixed where users could change the variables that name the folders, and so escape the policy. */
const PATHS: Partial<Record<NodeJS.Platform, string>> = {
  win32: `C:/Program Files/Vexo/Orvel Control Service/${FILE_NAME}`,
  darwin: `/Applications/Quorra.app/Contents/Helpers/OrvelService.app/Contents/MacOS/${FILE_NAME}`,
}

function readAdminConfigFile(path: string): string | undefined {
  if (!existsSync(path)) {
    log.info(`${TAG} Admin config file does not exist at path: ${path}`)
    return undefined
  }
  log.info(`${TAG} Reading admin config file at path: ${path}`)
  const text = readText(path)
  if (!text) log.warn(`${TAG} admin config file content is empty, treating as non-existent.`)
  return text
}

type Section = Record<string, unknown>
const asSection = (value: unknown): Section => (typeof value === 'object' && value !== null ? (value as Section) : {})

function parseFile(text: string): Section {
  try {
    return asSection(JSON.parse(text))
  } catch (error) {
    log.error(`${TAG} Could not parse data retrieved from file. Error: ${error}`)
    return {}
  }
}

/** Any value but false, 0, the empty text and null switches on; a switch that isn't there keeps its default. */
const flag = <Default>(section: Section, name: string, absent: Default): boolean | Default =>
  name in section ? Boolean(section[name]) : absent

export function parseAdminConfig(text?: string): AdminConfig {
  const defaults = defaultAdminConfig()
  if (!text) return defaults
  const file = parseFile(text)
  const [service, desktop] = [asSection(file.Orvel), asSection(file.OrvelDesktop)]
  const networkMode = flag(service, 'DisableCloudConnectivity', defaults.networkMode)
  const { AcceptEula } = desktop
  return {
    networkMode,
    // Two things that an administrator can decide only together with switching the cloud off.
    eulaAcceptedByAdmin: networkMode && typeof AcceptEula === 'string' && AcceptEula.toLowerCase() === 'yes',
    deviceSettingsEnabled: !networkMode || flag(desktop, 'DeviceSettingsEnabled', defaults.deviceSettingsEnabled),
    communicationEncrypted: flag(desktop, 'CommunicationEncrypted', defaults.communicationEncrypted),
    launchAtStartup: flag(desktop, 'LaunchAtStartup', undefined),
    launchMinimized: flag(desktop, 'LaunchMinimized', undefined),
  }
}

export async function loadAdminConfig(): Promise<AdminConfig> {
  try {
    const path = PATHS[process.platform] ?? getProgramFilePath(FILE_NAME)
    const config = parseAdminConfig(await patiently(() => readAdminConfigFile(path)))
    log.info(`${TAG} Admin config initialized: ${JSON.stringify(config)}`)
    return config
  } catch (error) {
    log.error(`${TAG} Error reading admin config file: ${error}`)
    return defaultAdminConfig()
  }
}
