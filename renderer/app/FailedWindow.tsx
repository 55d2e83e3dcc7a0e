import { FailedPage } from '../components/ErrorBoundary/ErrorMessage'
import styles from './FailedWindow.module.css'

/** Fills the window when the layout around the pages has failed. The window can still be moved and reloaded. */
export function FailedWindow() {
  return (
    <>
      <div className={styles.dragRegion} />
      <FailedPage />
    </>
  )
}
