import { useRef, useState, type RefObject } from 'react'

/** The reader looks at what stands this far below the upper edge. */
const READING_LINE = 64

/** Follows the user's scrolling; a category that was asked for stays selected until the user scrolls on. */
type Mode = 'following' | 'scrolling to a category' | 'arrived'

/**
 * The last of the headers above the reading line. Towards the end of the list the line sinks to the lower edge, so that
 * the last categories get their turn too.
 */
function findCurrent(list: HTMLElement): string | undefined {
  const { scrollTop, clientHeight, scrollHeight } = list
  const range = scrollHeight - clientHeight
  const nearEnd = Math.max(0, 1 - (range - scrollTop) / Math.min(range, clientHeight))
  const line = scrollTop + READING_LINE + nearEnd * (clientHeight - READING_LINE)
  return [...list.querySelectorAll<HTMLElement>('[data-category]')].findLast((header) => header.offsetTop <= line)?.dataset.id
}

/** Which category is selected: the one that was asked for, else the one being read. None is while searching. */
export function useCategoryScroll(list: RefObject<HTMLElement | null>, ids: readonly string[], searching: boolean) {
  const [selected, setSelected] = useState<string>()
  const mode = useRef<Mode>('following')
  if (searching && selected) setSelected(undefined)

  return {
    selected: searching ? undefined : ids.find((id) => id === selected) ?? ids[0],
    scrollTo(id: string) {
      const container = list.current!
      const header = container.querySelector<HTMLElement>(`[data-id="${id}"]`)!
      const top = Math.min(header.offsetTop, container.scrollHeight - container.clientHeight)
      mode.current = Math.abs(top - container.scrollTop) < 1 ? 'arrived' : 'scrolling to a category'
      setSelected(id)
      container.scrollTo({ top, behavior: matchMedia('(prefers-reduced-motion: reduce)').matches ? 'instant' : 'smooth' })
    },
    onScroll() {
      if (mode.current === 'arrived') mode.current = 'following'
      if (mode.current === 'following' && !searching) setSelected(findCurrent(list.current!))
    },
    onScrollEnd() {
      if (mode.current === 'scrolling to a category') mode.current = 'arrived'
    },
  }
}
