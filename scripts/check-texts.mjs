// Tells which languages lack texts. Quorra shows those in English.
import { readdirSync, readFileSync } from 'node:fs'
import { join, resolve } from 'node:path'

const folder = resolve(import.meta.dirname, '..', 'renderer', 'assets', 'i18n')
const read = (file) => JSON.parse(readFileSync(join(folder, file), 'utf8'))

const missing = (model, texts, key) =>
  typeof model === 'string'
    ? texts === undefined && model !== ''
      ? [key]
      : []
    : Object.entries(model).flatMap(([name, inner]) => missing(inner, texts?.[name], key ? `${key}.${name}` : name))

const english = read('en-GB.json')
for (const file of readdirSync(folder).filter((name) => !/^(en|mock)-?/.test(name))) {
  const [first, ...others] = missing(english, read(file), '')
  if (first) console.log(`${file} lacks ${first}${others.length > 0 ? ` and ${others.length} more` : ''}`)
}
