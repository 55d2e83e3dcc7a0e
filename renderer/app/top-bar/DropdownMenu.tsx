import type { ReactNode } from 'react'
import { classes } from '../../components/classes'
import styles from './DropdownMenu.module.css'

/** A panel under the button that opens it. Its content stays mounted while closed: the bell's dot depends on it. */
export function DropdownMenu({ open, menu, className }: { open: boolean; menu: ReactNode; className?: string }) {
  return (
    <div className={classes(styles.dropdown, open && styles.open, className)} aria-hidden={!open} inert={!open}>
      {menu}
    </div>
  )
}
