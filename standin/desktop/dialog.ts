import type * as Electron from 'electron'

/** Cancels every dialog, as nobody is there to answer. Tests replace these functions with their own. */
export const dialog = {
  showOpenDialog: async (..._options: unknown[]): Promise<Electron.OpenDialogReturnValue> => ({ canceled: true, filePaths: [] }),
  showSaveDialog: async (..._options: unknown[]): Promise<Electron.SaveDialogReturnValue> => ({ canceled: true, filePath: '' }),
} satisfies Partial<Electron.Dialog>
