import { useTranslation } from 'react-i18next'
import { Button } from '../../components/Button/Button'
import { Modal, ModalButtons, ModalContent } from '../../components/Modal/Modal'

interface DeleteDeviceModalProps {
  onDelete: () => void
  onClose: () => void
}

export function DeleteDeviceModal({ onDelete, onClose }: DeleteDeviceModalProps) {
  const { t } = useTranslation()
  return (
    <Modal onClose={onClose}>
      <ModalContent title={t('DETAIL.OVERVIEW.CONFIRM_DELETE_DEVICE')} />
      <ModalButtons>
        <Button onClick={onClose}>{t('BUTTONS.CANCEL')}</Button>
        <Button variant="primary" onClick={onDelete}>
          {t('BUTTONS.DELETE')}
        </Button>
      </ModalButtons>
    </Modal>
  )
}
