import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useDeviceId } from '../../devices/device-id'
import { Button } from '../Button/Button'
import { Modal, ModalButtons, ModalContent } from '../Modal/Modal'

interface ResetCompleteModalProps {
  deviceId: string
  onClose: () => void
}

export function ResetCompleteModal({ deviceId, onClose }: ResetCompleteModalProps) {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const isShown = useDeviceId() === deviceId

  function close() {
    onClose()
    if (isShown) void navigate('/main/devices')
  }

  return (
    <Modal id="reset-device-complete-modal" aria-labelledby="modal-content-title" closeOnEscape={false}>
      <ModalContent
        title={t('DeviceSettings.RESTORE_DEFAULTS.COMPLETE_TITLE')}
        description={t('DeviceSettings.RESTORE_DEFAULTS.COMPLETE_MESSAGE_NO_REPLUG')}
      />
      <ModalButtons>
        <Button variant="primary" onClick={close}>
          {t('BUTTONS.OK')}
        </Button>
      </ModalButtons>
    </Modal>
  )
}
