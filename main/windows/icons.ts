import { app } from 'electron'
import { join } from 'node:path'

export const iconPath = (fileName: string): string => join(app.getAppPath(), 'icons', fileName)
