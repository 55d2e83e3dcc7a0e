import type { ReactNode } from 'react'
import { classes } from '../classes'
import styles from './Page.module.css'

export interface PageProps {
  title?: ReactNode
  /** Shown at the end of the heading row. */
  actions?: ReactNode
  /** No side padding, and the whole width for heading and content. */
  fullBleed?: boolean
  /** No side padding. */
  noPadding?: boolean
  /** The content takes what is left of the window's height, and scrolls by itself. */
  fillHeight?: boolean
  className?: string
  contentClassName?: string
  ariaLabel?: string
  children?: ReactNode
}

export function Page(props: PageProps) {
  const {
    title,
    actions,
    fullBleed = false,
    noPadding = false,
    fillHeight = false,
    className,
    contentClassName,
    ariaLabel,
    children,
  } = props
  return (
    <main
      className={classes(
        styles.page,
        fullBleed && styles.fullBleed,
        noPadding && styles.noPadding,
        fillHeight && styles.fillHeight,
        className,
      )}
      aria-label={ariaLabel ?? (typeof title === 'string' ? title : undefined)}
    >
      {(title || actions) && (
        <div className={styles.heading}>
          {title ? <h1>{title}</h1> : <span />}
          {actions && <div className={styles.actions}>{actions}</div>}
        </div>
      )}
      <div className={classes(styles.content, contentClassName)}>{children}</div>
    </main>
  )
}
