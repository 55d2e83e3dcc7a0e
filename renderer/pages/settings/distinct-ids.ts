import { sanitizeHtmlId } from '#shared/i18n/text'

/** Element ids made from names. Names may repeat or differ only in signs; the place in the catalogue tells those apart. */
export function distinctIds(items: readonly { name: string; order: number }[]): string[] {
  const taken = new Set<string>()
  return items.map(({ name, order }) => {
    const plain = sanitizeHtmlId(name)
    const id = taken.has(plain) ? `${plain}-${order}` : plain
    taken.add(id)
    return id
  })
}
