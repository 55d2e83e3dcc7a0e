import type { SVGProps } from 'react'
import { scenes } from './scenes'
import styles from './Illustration.module.css'

export interface IllustrationProps extends SVGProps<SVGSVGElement> {
  scene: keyof typeof scenes
}

/** A decorative drawing that follows the theme. */
export function Illustration({ scene, className = '', ...props }: IllustrationProps) {
  return (
    <svg viewBox={scenes[scene].viewBox} className={`${styles.illustration} ${className}`} aria-hidden {...props}>
      {scenes[scene].shapes}
    </svg>
  )
}
