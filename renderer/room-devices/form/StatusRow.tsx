import type { ReactNode } from 'react'
import { classes } from '../../components/classes'
import { labelIdOf } from './FormField'
import styles from './form.module.css'

interface StatusRowProps {
  id: string
  label: string
  isInline?: boolean
  children: ReactNode
}

/** A row among the fields of a form, which shows what the device reports. */
export const StatusRow = ({ id, label, isInline, children }: StatusRowProps) => (
  <div className={classes(styles.field, isInline && styles.inline)}>
    <span id={labelIdOf(id)} className={styles.name}>
      {label}
    </span>
    <output id={id} aria-labelledby={labelIdOf(id)}>
      {children}
    </output>
  </div>
)
