import type { ReactNode } from 'react'
import { classes } from '../../components/classes'
import { Illustration, type IllustrationProps } from '../../components/Illustration/Illustration'
import styles from './StatusCard.module.css'

export interface StatusCardSize {
  /** The card stands alone, with room for a large picture. */
  isSingle?: boolean
  /** A lower card, for the small window. */
  mini?: boolean
}

interface StatusCardProps extends StatusCardSize {
  scene: IllustrationProps['scene']
  title?: string
  text: string
  /** A button that helps, such as "Try Again". */
  children?: ReactNode
}

/** Tells why no meetings are shown. */
export const StatusCard = ({ scene, title, text, isSingle, mini, children }: StatusCardProps) => (
  <div className={classes(styles.card, isSingle && styles.single, mini && styles.mini)}>
    <Illustration scene={scene} />
    <div className={styles.text}>
      {title && <h2>{title}</h2>}
      <p>{text}</p>
      {children}
    </div>
  </div>
)
