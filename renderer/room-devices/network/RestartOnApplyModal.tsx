import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { DEVICE_SETTING_RESTART_DEVICE } from '#shared/constants/device-settings'
import { selectCallInProgress } from '../../devices/selectors'
import { setDeviceSetting } from '../../ocs/requests'
import { useAppSelector } from '../../state'
import { FormDialog } from '../form/FormFrame'
import { useDeviceForm } from '../form/useDeviceForm'

interface RestartOnApplyModalProps {
  id: string
  deviceId: string
  title: string
  confirm_message: string
  /** The user has put it off. */
  onClose: () => void
  /** What follows a restart, in place of the list of devices. */
  onRestart?: () => void
}

/** Asks whether a device is to restart at once, so that it uses what was applied. */
export function RestartOnApplyModal({ id, deviceId, title, confirm_message, onClose, onRestart }: RestartOnApplyModalProps) {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const callInProgress = useAppSelector(selectCallInProgress)
  const form = useDeviceForm({})

  async function restart() {
    const isDone = await form.submit(() => setDeviceSetting(deviceId, DEVICE_SETTING_RESTART_DEVICE, true), {
      failure: 'GENERAL_MESSAGE_OPERATION_FAILED',
      log: `Failed to restart device ${deviceId} with error`,
    })
    if (!isDone) return
    if (onRestart) return onRestart()
    onClose()
    await navigate('../devices')
  }

  return (
    <FormDialog
      id={id}
      title={title}
      description={confirm_message}
      form={form}
      submitText="BUTTONS.OK"
      submitId={`${id}-ok`}
      cancelId={`${id}-cancel`}
      isBlocked={callInProgress}
      onClose={onClose}
      onSubmit={() => void restart()}
    >
      {callInProgress && t('SETTINGS.RESTRICTED_DURING_CALL')}
    </FormDialog>
  )
}
