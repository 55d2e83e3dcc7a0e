import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { app } from 'electron'
import { setupI18n } from '#shared/i18n/i18n'

/** Loads the translations for the texts that the host shows itself, such as those of the tray and of notifications. */
export function setupTexts(): Promise<void> {
  const folder = join(app.getAppPath(), 'renderer', 'assets', 'i18n')
  return setupI18n(async (code) => {
    const fileName = (await readdir(folder)).find((name) => name.toLowerCase() === `${code}.json`)
    return JSON.parse(await readFile(join(folder, fileName ?? `${code}.json`), 'utf-8'))
  })
}
