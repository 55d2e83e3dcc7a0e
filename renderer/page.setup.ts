// Tests of the page see its English texts, and each starts with an empty page.
import { afterEach } from 'vitest'

if ('document' in globalThis) {
  const [{ cleanup, configure }, { createInstance }, { initReactI18next }, { default: texts }] = await Promise.all([
    import('@testing-library/react'),
    import('i18next'),
    import('react-i18next'),
    import('./assets/i18n/en.json'),
  ])
  await createInstance()
    .use(initReactI18next)
    .init({ lng: 'en', resources: { en: { translation: texts } }, nsSeparator: false, interpolation: { escapeValue: false } })
  configure({ asyncUtilTimeout: 10_000 })
  afterEach(cleanup)

  // Functions that the tests' DOM lacks.
  Object.assign(document, { fonts: { load: async () => [] } })
  Object.assign(globalThis, { CSS: { escape: (text: string) => text.replaceAll(/[^\w-]/g, '\\$&') } })
  HTMLElement.prototype.showPopover = function () {
    this.style.display = 'block'
  }
  HTMLDialogElement.prototype.showModal = function () {
    this.open = true
  }
  HTMLElement.prototype.scrollIntoView = () => {}
}
