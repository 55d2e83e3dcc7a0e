import { initReactI18next } from 'react-i18next'
import { i18n, setupI18n } from '#shared/i18n/i18n'
import { sanitizeLanguage } from '#shared/i18n/languages'
// Every language falls back to it, so it comes with the page.
import english from './assets/i18n/en.json'

type Catalogue = Record<string, unknown>

const files = import.meta.glob<Catalogue>(['./assets/i18n/*.json', '!./assets/i18n/en.json'], { import: 'default' })
const catalogues = new Map(Object.entries(files).map(([path, load]) => [path.toLowerCase(), load]))

/** Starts the page's texts; each other language is a file that is fetched when it is first shown. */
export async function setupTexts(): Promise<void> {
  i18n.use(initReactI18next)
  // Screen readers and fonts go by it.
  i18n.on('languageChanged', (code) => (document.documentElement.lang = sanitizeLanguage(code)))
  await setupI18n(async (code) => (code === 'en' ? english : catalogues.get(`./assets/i18n/${code.toLowerCase()}.json`)!()))
}
