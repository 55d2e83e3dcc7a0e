// Compiles the application once more, with the stand-in in Electron's place, to see whether it needs what the stand-in
// lacks.
import { join, relative, resolve, sep } from 'node:path'
import ts from 'typescript'

const root = resolve(import.meta.dirname, '..')
const standin = join(root, 'standin', 'electron').replaceAll('\\', '/')
const users = ['main', 'bridge'].map((room) => join(root, room) + sep)

const configFile = join(root, 'config', 'tsconfig.host.json')
const { fileNames, options } = ts.parseJsonConfigFileContent(ts.readConfigFile(configFile, ts.sys.readFile).config, ts.sys, join(root, 'config'))

options.tsBuildInfoFile = join(root, '.cache', 'types', 'standin.json')
const host = ts.createIncrementalCompilerHost(options)
const { readFile } = host
host.readFile = (file) => {
  const text = readFile(file)
  return users.some((room) => resolve(file).startsWith(room)) ? text?.replaceAll(`from 'electron'`, `from '${standin}'`) : text
}

const program = ts.createIncrementalProgram({ rootNames: fileNames, options, host })
const faults = [...program.getConfigFileParsingDiagnostics(), ...program.getSyntacticDiagnostics(), ...program.getSemanticDiagnostics()]
program.emit()
for (const { file, start = 0, messageText } of faults) {
  const place = file ? `${relative(root, file.fileName)}:${file.getLineAndCharacterOfPosition(start).line + 1}: ` : ''
  console.error(place + ts.flattenDiagnosticMessageText(messageText, '\n'))
}
process.exit(faults.length > 0 ? 1 : 0)
