import { desktopBridge } from '../../bridge'
import { Illustration, type IllustrationProps } from '../../components/Illustration/Illustration'
import styles from './Support.module.css'

interface SupportCardProps extends Pick<IllustrationProps, 'scene'> {
  title: string
  address: string
}

/** A card that opens a web page in the system's browser. */
export function SupportCard({ title, scene, address }: SupportCardProps) {
  return (
    <button type="button" role="link" className={styles.card} onClick={() => desktopBridge.openExternalUrl(address)}>
      <Illustration scene={scene} />
      <span>{title}</span>
    </button>
  )
}
