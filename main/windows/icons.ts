import { join } from 'node:path'
import { app } from 'electron'

export const iconPath = (fileName: string): string => join(app.getAppPath(), 'icons', fileName)
