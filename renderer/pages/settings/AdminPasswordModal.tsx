import { type FormEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../components/Button/Button'
import { Modal, ModalButtons, ModalClose, ModalContent } from '../../components/Modal/Modal'
import { TextInputField } from '../../components/TextInputField/TextInputField'
import styles from './SettingsPanel.module.css'

export interface AdminPasswordModalProps {
  open: boolean
  onClose: () => void
  /** Answers the text key of what went wrong; the dialog then keeps the password in its field. */
  onSubmit: (password: string) => Promise<string | undefined>
}

/** Asks for a device's password. Closing it forgets what was typed. */
export const AdminPasswordModal = ({ open, ...props }: AdminPasswordModalProps) => (open ? <PasswordDialog {...props} /> : null)

function PasswordDialog({ onClose, onSubmit }: Omit<AdminPasswordModalProps, 'open'>) {
  const { t } = useTranslation()
  const [password, setPassword] = useState('')
  const [isWaiting, setIsWaiting] = useState(false)
  const [error, setError] = useState<string>()

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (!password || isWaiting) return
    setError(undefined)
    setIsWaiting(true)
    setError(await onSubmit(password))
    setIsWaiting(false)
  }

  return (
    <Modal id="admin-password-modal" aria-labelledby="modal-content-title" onClose={onClose}>
      <form onSubmit={submit}>
        <ModalContent title={t('DeviceSettings.ADMIN_PASSWORD.DEVICE_PASSWORD')}>
          <TextInputField
            id="admin-password-input"
            className={styles.password}
            editText={password}
            onChange={setPassword}
            hideInput
            invalid={Boolean(error)}
            autoComplete="off"
            placeholder={t('DeviceSettings.ADMIN_PASSWORD.ENTER_DEVICE_PASSWORD')}
            ariaLabel={t('DeviceSettings.ADMIN_PASSWORD.ENTER_DEVICE_PASSWORD')}
          />
          {error && (
            <p role="alert" className={styles.error}>
              {t(error)}
            </p>
          )}
        </ModalContent>
        <ModalButtons>
          <Button id="admin-password-cancel-button" onClick={onClose}>
            {t('BUTTONS.CANCEL')}
          </Button>
          <Button id="admin-password-ok-button" type="submit" variant="primary" disabled={!password || isWaiting}>
            {t('BUTTONS.OK')}
          </Button>
        </ModalButtons>
      </form>
      {/* Last, so that the dialog opens with the field in focus. */}
      <ModalClose closeModal={onClose} />
    </Modal>
  )
}
