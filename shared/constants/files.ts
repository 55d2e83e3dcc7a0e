export const FILES_FILTER_ZIP = { name: 'ZIP File', extensions: ['zip'] }
