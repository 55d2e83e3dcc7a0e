import type { ReactNode } from 'react'
import { labelIdOf } from './FormField'
import styles from './form.module.css'

/** Something that the device tells, among the fields of a form. */
export const StatusRow = ({ id, label, children }: { id: string; label: string; children: ReactNode }) => (
  <div className={styles.field}>
    <span id={labelIdOf(id)} className={styles.name}>
      {label}
    </span>
    <output id={id} aria-labelledby={labelIdOf(id)}>
      {children}
    </output>
  </div>
)
