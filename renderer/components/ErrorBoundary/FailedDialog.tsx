import { useTranslation } from 'react-i18next'
import { Button } from '../Button/Button'
import { ErrorMessage } from './ErrorMessage'
import styles from './FailedDialog.module.css'

/** Takes the place of a dialog that failed. It does without `Modal`, whose code may be what failed to load. */
export function FailedDialog({ onClose }: { onClose?: () => void }) {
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
