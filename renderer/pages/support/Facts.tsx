import type { ReactNode } from 'react'
import styles from './Panels.module.css'

/** A name and its value, for a description list. */
export function Fact({ name, children }: { name: ReactNode; children: ReactNode }) {
  return (
    <div>
      <dt>{name}</dt>
      <dd className={styles.value}>{children}</dd>
    </div>
  )
}
