import type { ReactNode } from 'react'
import { classes } from '../../components/classes'
import styles from './Entry.module.css'

interface EntryProps {
  title: string
  actions: ReactNode
  /** Leaves out the line below, as the next entry belongs to this one. */
  hideBorder?: boolean
  children: ReactNode
}

/** One entry of the notification centre. */
export function Entry({ title, actions, hideBorder, children }: EntryProps) {
  return (
    <section className={classes(styles.entry, hideBorder && styles.joined)} aria-label={title}>
      <header>
        <h3>{title}</h3>
        <div className={styles.actions}>{actions}</div>
      </header>
      {children}
    </section>
  )
}
