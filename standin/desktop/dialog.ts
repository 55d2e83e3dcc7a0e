import type * as Electron from 'electron'

/** Nobody sits here to choose a file, so that every dialog is cancelled unless a test puts its own answer in place. */
export const dialog = {
  showOpenDialog: async (..._options: unknown[]): Promise<Electron.OpenDialogReturnValue> => ({ canceled: true, filePaths: [] }),
  showSaveDialog: async (..._options: unknown[]): Promise<Electron.SaveDialogReturnValue> => ({ canceled: true, filePath: '' }),
  showMessageBox: async (..._options: unknown[]): Promise<Electron.MessageBoxReturnValue> => ({ response: 0, checkboxChecked: false }),
  showErrorBox: (title: string, content: string): void => console.error(`${title}: ${content}`),
} satisfies Partial<Electron.Dialog>
