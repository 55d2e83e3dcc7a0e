import { useTranslation } from 'react-i18next'
import { log } from '#shared/log'
import { useDeviceId } from '../../devices/device-id'
import { FormDialog } from '../form/FormFrame'
import { useDeviceForm } from '../form/useDeviceForm'
import { findPasswordErrors, NewPasswordFields, NO_PASSWORD, PasswordField } from './NewPasswordFields'
import { changePassword } from './passwords'

interface PasswordChangeModalProps {
  id: string
  onClose: () => void
}

export function PasswordChangeModal({ id, onClose }: PasswordChangeModalProps) {
  const { t } = useTranslation()
  const deviceId = useDeviceId() ?? ''
  const form = useDeviceForm({ ...NO_PASSWORD, current: '' })
  const { current } = form.values
  const errors = {
    ...(!current.trim() && { current: t('INPUT.MISSING', { name: t('DeviceSettings.ADMIN_PASSWORD.CURRENT_PASSWORD') }) }),
    ...findPasswordErrors(form.values, t),
  }

  async function change(isShown: () => boolean) {
    const answer = await changePassword(deviceId, current, form.values, isShown)
    if (answer?.status) log.info('Password changed successfully for device', deviceId)
    return answer
  }

  async function submit() {
    const isDone = await form.submit(change, {
      success: 'NOTIFICATIONS.DEVICE_PASSWORD_SUCCESSFULLY_CHANGED',
      failure: 'DeviceSettings.ADMIN_PASSWORD.FAILED_TO_SET_PASSWORD',
      log: 'Failed to change the password',
      failsQuietly: true,
    })
    if (isDone) onClose()
  }

  return (
    <FormDialog
      id={id}
      title={t('DeviceSettings.ADMIN_PASSWORD.CHANGE_PASSWORD')}
      form={form}
      errors={Object.keys(errors)}
      submitId={`${id}-change-button`}
      onClose={onClose}
      onSubmit={() => void submit()}
    >
      <PasswordField
        id="current-password-input"
        form={form}
        name="current"
        label="CURRENT_PASSWORD"
        isWide
        error={form.showsError('current') ? errors.current : undefined}
        autoComplete="current-password"
      />
      <NewPasswordFields form={form} errors={errors} />
    </FormDialog>
  )
}
