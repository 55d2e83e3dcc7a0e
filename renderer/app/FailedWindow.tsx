import { FailedPage } from '../components/ErrorBoundary/ErrorMessage'
import styles from './FailedWindow.module.css'

/** All that is left when the frame around the pages failed: the window can still be moved, and its page loaded again. */
export function FailedWindow() {
  return (
    <>
      <div className={styles.dragRegion} />
      <FailedPage />
    </>
  )
}
