import { sanitizeHtmlId } from '#shared/i18n/text'

/** Makes a unique element id from each name. Adds `order` where names repeat or differ only in punctuation. */
export function distinctIds(items: readonly { name: string; order: number }[]): string[] {
  const taken = new Set<string>()
  return items.map(({ name, order }) => {
    const plain = sanitizeHtmlId(name)
    const id = taken.has(plain) ? `${plain}-${order}` : plain
    taken.add(id)
    return id
  })
}
