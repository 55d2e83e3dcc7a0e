import styles from './LoadingAnimation.module.css'

/** Four arcs of a turning ring that swell and shrink. */
export const LoadingAnimation = () => (
  <svg viewBox="0 0 124 124" className={styles.ring} aria-hidden>
    <circle cx="62" cy="62" r="45" pathLength="4" />
  </svg>
)
