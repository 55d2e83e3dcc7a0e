import { useTranslation } from 'react-i18next'
import { Button } from '../Button/Button'
import { Modal, ModalButtons, ModalContent, type ModalProps } from './Modal'

interface ConfirmModalProps extends Pick<ModalProps, 'id' | 'closeOnEscape'> {
  title: string
  description?: string
  okText?: string
  onOk: () => void
  onClose: () => void
}

/** Asks before something is done that can't be taken back. */
export function ConfirmModal({ title, description, okText = 'BUTTONS.OK', onOk, onClose, ...modal }: ConfirmModalProps) {
  const { t } = useTranslation()
  return (
    <Modal {...modal} onClose={onClose}>
      <ModalContent title={title} description={description} />
      <ModalButtons>
        <Button onClick={onClose}>{t('BUTTONS.CANCEL')}</Button>
        <Button variant="primary" onClick={onOk}>
          {t(okText)}
        </Button>
      </ModalButtons>
    </Modal>
  )
}
