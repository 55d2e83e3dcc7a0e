import { readFile, stat } from 'node:fs/promises'
import { app, dialog } from 'electron'
import type { OpenDialogOptions, SaveDialogOptions } from '#bridge/contract'
import { log } from '#shared/log'
import { handle } from '../ipc/handle'
import { saveFile } from '../storage/save-file'
import { getMainWindow } from '../windows/main-window'

/** Called when the user cancels a dialog. Throws an `Error`, as with any other value Electron would never answer the page. */
const cancel = (): never => {
  throw new Error('Cancelled')
}

async function showSaveFile(options: SaveDialogOptions): Promise<string | undefined> {
  const window = getMainWindow()
  if (!window) return undefined
  const properties = [...(options.properties ?? []), 'createDirectory' as const]
  const { canceled, filePath } = await dialog.showSaveDialog(window, { ...options, properties })
  return canceled ? cancel() : filePath
}

async function showOpenFile(options: OpenDialogOptions): Promise<string | undefined> {
  const window = getMainWindow()
  if (!window) return undefined
  const { canceled, filePaths } = await dialog.showOpenDialog(window, options)
  return canceled ? cancel() : filePaths[0]
}

async function write(path: string, content: string | Uint8Array): Promise<boolean> {
  try {
    log.info(`Writing file ${path}, length: ${content.length}`)
    await saveFile(path, content)
    return true
  } catch (error) {
    log.error(`Error occurred while writing file ${path}: `, error)
    return false
  }
}

async function read(path: string, encoding: 'utf-8' | 'base64', maxBytes = Infinity): Promise<string> {
  try {
    const { size } = await stat(path)
    if (size > maxBytes) throw new Error(`It has ${size} bytes, and may have ${maxBytes}`)
    return await readFile(path, encoding)
  } catch (error) {
    log.error(`Error occurred while reading file ${path}: `, error)
    throw error
  }
}

function getFolderPath(name: string): string {
  try {
    return app.getPath(name as Parameters<typeof app.getPath>[0])
  } catch (error) {
    log.error(`Error getting folder path for '${name}':`, error)
    return ''
  }
}

export function registerFileOperations(): void {
  handle('showSaveDialog', showSaveFile)
  handle('showOpenDialog', showOpenFile)
  handle('writeFile', write)
  handle('readFile', read)
  handle('getFolderPath', getFolderPath)
}
