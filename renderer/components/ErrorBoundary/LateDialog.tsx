import { type ReactNode, Suspense } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../Button/Button'
import { ErrorBoundary } from './ErrorBoundary'
import { ErrorMessage } from './ErrorMessage'
import styles from './LateDialog.module.css'

interface LateDialogProps {
  /** Without it, a dialog that failed can only be answered by a reload. */
  onClose?: () => void
  children: ReactNode
}

/** Around a dialog whose code is fetched when it opens; there for as long as the dialog is. */
export function LateDialog({ onClose, children }: LateDialogProps) {
  return (
    <ErrorBoundary fallback={<FailedDialog onClose={onClose} />}>
      <Suspense>{children}</Suspense>
    </ErrorBoundary>
  )
}

// The page's engine draws this dialog: the code of the others may be what failed.
function FailedDialog({ onClose }: Pick<LateDialogProps, 'onClose'>) {
  const { t } = useTranslation()
  return (
    <dialog
      ref={(dialog) => dialog?.showModal()}
      className={styles.dialog}
      data-react-aria-top-layer
      onCancel={(event) => {
        event.preventDefault()
        onClose?.()
      }}
    >
      <ErrorMessage>{onClose && <Button onClick={onClose}>{t('BUTTONS.CLOSE')}</Button>}</ErrorMessage>
    </dialog>
  )
}
