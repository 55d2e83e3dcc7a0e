import { type RefObject, useEffect } from 'react'

/** Zoomed in, the list goes on under the top bar. */
const TOP_BAR = 56

function isInSight(list: HTMLElement, row: HTMLElement): boolean {
  const { top, bottom } = row.getBoundingClientRect()
  const middle = (top + bottom) / 2
  return middle > Math.max(TOP_BAR, list.getBoundingClientRect().top) && middle < innerHeight
}

/** The setting that has the keyboard's focus, or else the first in sight, unless nobody has scrolled yet. */
function findPlace(list: HTMLElement): HTMLElement | undefined {
  const rows = [...list.querySelectorAll<HTMLElement>('[role=group] [role=group]')].filter((row) => row.getClientRects().length > 0)
  const inSight = rows.filter((row) => isInSight(list, row))
  return inSight.find((row) => row.querySelector(':focus-visible')) ?? (inSight[0] === rows[0] ? undefined : inSight[0])
}

/**
 * Keeps in sight what is being read when the user zooms. Less of the list is shown then, and soon the whole page scrolls in
 * its place, which would begin anew.
 */
export function useReadingPlace(ref: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const list = ref.current!
    let place: HTMLElement | undefined
    const remember = () => void (place = findPlace(list))
    const comeBack = () => place && !isInSight(list, place) && place.scrollIntoView()
    document.addEventListener('scrollend', remember, true)
    list.addEventListener('focusin', remember)
    window.addEventListener('resize', comeBack)
    return () => {
      document.removeEventListener('scrollend', remember, true)
      list.removeEventListener('focusin', remember)
      window.removeEventListener('resize', comeBack)
    }
  }, [ref])
}
