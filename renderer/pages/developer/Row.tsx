import { type ReactNode, useId } from 'react'
import { CheckBox } from '../../components/CheckBox/CheckBox'
import styles from './SecretScreen.module.css'

interface RowProps {
  title: string
  description: string
  /** Makes the row's control. The id of the title serves to label it. */
  children: (titleId: string) => ReactNode
}

export function Row({ title, description, children }: RowProps) {
  const titleId = useId()
  return (
    <div className={styles.row} role="group" aria-labelledby={titleId}>
      <div>
        <h3 id={titleId}>{title}</h3>
        <p>{description}</p>
      </div>
      <div className={styles.controls}>{children(titleId)}</div>
    </div>
  )
}

interface CheckRowProps extends Omit<RowProps, 'children'> {
  checked: boolean
  onChange: (checked: boolean) => void
}

export function CheckRow({ checked, onChange, ...texts }: CheckRowProps) {
  return (
    <Row {...texts}>
      {(titleId) => <CheckBox ariaLabelledBy={titleId} checked={checked} func={({ target }) => onChange(target.checked)} />}
    </Row>
  )
}
