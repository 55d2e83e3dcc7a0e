import { join } from 'node:path'
import { getAppDataFolder } from '../system/folders'
import { JsonFile } from './json-file'

/** Returns a function that gives the file's only object, made at the first call. */
function jsonFile(name: string): () => JsonFile {
  let file: JsonFile | undefined
  return () => (file ??= new JsonFile(join(getAppDataFolder(), `${name}.json`)))
}

/** Application settings and wellbeing reminders. */
export const settingsFile = jsonFile('settings')
export const sessionFile = jsonFile('session')
export const deviceImageUrlsFile = jsonFile('deviceImageUrls')
export const meetingsFile = jsonFile('meetings')
