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

/** Something that the device tells, among the fields of a form. */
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
