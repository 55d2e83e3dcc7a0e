import { join } from 'node:path'
import { getAppDataFolder } from '../system/folders'
import { tryAllAgain } from '../system/keep-trying'
import { JsonFile } from './json-file'

const files: JsonFile[] = []

/** One object a file, which is made when it is first needed. */
function jsonFile(name: string): () => JsonFile {
  let file: JsonFile | undefined
  return () => {
    if (!file) files.push((file = new JsonFile(join(getAppDataFolder(), `${name}.json`))))
    return file
  }
}

/** At the end of the application, what it knows is on the disk if that is possible at all. */
export function finishFiles(): void {
  tryAllAgain()
  for (const file of files) file.mend()
}

/** Application settings and wellbeing reminders. */
export const settingsFile = jsonFile('settings')
export const sessionFile = jsonFile('session')
export const deviceImageUrlsFile = jsonFile('deviceImageUrls')
export const meetingsFile = jsonFile('meetings')
