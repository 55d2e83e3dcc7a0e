import type { ReactNode, SVGProps } from 'react'
import { scenes } from './scenes'
import styles from './Illustration.module.css'

export interface Scene {
  viewBox: string
  shapes: ReactNode
}

export interface IllustrationProps extends SVGProps<SVGSVGElement> {
  /** One of the common scenes, or a page's own. */
  scene: keyof typeof scenes | Scene
}

/** A decorative drawing that follows the theme. */
export function Illustration({ scene, className = '', ...props }: IllustrationProps) {
  const { viewBox, shapes } = typeof scene === 'string' ? scenes[scene] : scene
  return (
    <svg viewBox={viewBox} className={`${styles.illustration} ${className}`} aria-hidden {...props}>
      {shapes}
    </svg>
  )
}
