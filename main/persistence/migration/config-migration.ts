import { existsSync } from 'node:fs'
import { rm, writeFile } from 'node:fs/promises'
import { log } from '#shared/log'
import { setSettingsBulk } from '#shared/slices/appSettings'
import { upsertSessionState } from '#shared/slices/session'
import { setWellbeing } from '#shared/slices/wellbeing'
import { store } from '#shared/store/store'
import { migrateApplicationSettingsData, migrateSessionData, migrateWellbeingData } from './earlier-data'
import { type EarlierData, readMigratedLocalStorage } from './local-storage'

const { dispatch } = store

function takeSession(data: EarlierData) {
  const session = migrateSessionData(data)
  if (!session.authUser) log.info('[migrateAuthUser] Missing required auth data (access token, refresh token, or profile)')
  return dispatch(upsertSessionState(session))
}

function takeWellbeing(data: EarlierData) {
  const wellbeing = migrateWellbeingData(data)
  return wellbeing && dispatch(setWellbeing(wellbeing))
}

function takeApplicationSettings(data: EarlierData) {
  const settings = migrateApplicationSettingsData(data)
  for (const { settingName, value } of settings) {
    log.info(`[migrateApplicationSettingsData] Migrating setting ${settingName}: ${value}`)
  }
  return dispatch(setSettingsBulk(settings))
}

/** What can't be taken over keeps nothing else from it. A step answers nothing when there is nothing to take. */
const STEPS: [what: string, take: (data: EarlierData) => unknown][] = [
  ['Session data', takeSession],
  ['Wellbeing data', takeWellbeing],
  ['Application settings', takeApplicationSettings],
]

function migrateOrvelDesktopData(data: EarlierData): void {
  for (const [what, take] of STEPS) {
    try {
      const isTaken = take(data) !== undefined
      log.info(`[migrateOrvelDesktopData] ${isTaken ? `${what} migrated and dispatched to store` : `No ${what.toLowerCase()} found`}`)
    } catch (error) {
      log.error(`[migrateOrvelDesktopData] Error migrating ${what.toLowerCase()}:`, error)
    }
  }
}

/** Takes over the data of the earlier desktop application, once, from a copy of its storage. */
export async function configMigration(folder: string): Promise<void> {
  // Left behind only when the copy can't be deleted, which must not bring its old values back at every start.
  const doneMark = `${folder}.done`
  try {
    if (!existsSync(doneMark)) {
      log.info('[configMigration] Orvel Desktop data found, migrating into current store...')
      const data = await readMigratedLocalStorage(folder)
      if (!data) return
      migrateOrvelDesktopData(data)
      await writeFile(doneMark, new Date().toISOString())
    }
    log.info(`[configMigration] Deleting migrated local storage directory: ${folder}`)
    await rm(folder, { recursive: true })
    await rm(doneMark)
  } catch (error) {
    log.error('[configMigration] Error during Orvel Desktop data migration:', error)
  }
}
