import type { TFunction } from 'i18next'
import { type FormEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useTranslation } from 'react-i18next'
import {
  DEVICE_SETTING_CHANGE_PASSWORD,
  DEVICE_SETTING_LOGIN_PASSWORD,
  PASSWORD_NEW_PASSWORD,
  PASSWORD_OLD_PASSWORD,
  PASSWORD_WEAK_PASSWORD,
} from '#shared/constants/device-settings'
import { log } from '#shared/log'
import { postNotificationI18n } from '#shared/notifications/toasts'
import { isUnanswered, setDeviceSetting, setDeviceSettingCompound, type SettingWriteResult } from '#shared/ocs/requests'
import { Button } from '../../components/Button/Button'
import { CheckBox } from '../../components/CheckBox/CheckBox'
import { Modal, ModalButtons, ModalContent } from '../../components/Modal/Modal'
import { TextInputField } from '../../components/TextInputField/TextInputField'
import { useDeviceId } from '../../device-id'
import { isStrongPassword, PasswordRequirements } from './PasswordRequirements'
import styles from './PasswordChangeModal.module.css'

interface PasswordChangeModalProps {
  id: string
  closeModal: () => void
}

// prettier-ignore
const FIELDS = [
  { name: 'current',  id: 'current-password-input',  label: 'CURRENT_PASSWORD',      placeholder: 'CURRENT_PASSWORD_PLACEHOLDER' },
  { name: 'new',      id: 'new-password-input',      label: 'NEW_PASSWORD',          placeholder: 'NEW_PASSWORD_PLACEHOLDER' },
  { name: 'repeated', id: 're-enter-password-input', label: 'RE_ENTER_NEW_PASSWORD', placeholder: 'NEW_PASSWORD_PLACEHOLDER' },
] as const
type Passwords = Record<(typeof FIELDS)[number]['name'], string>

/** Answers what went wrong, or nothing. */
async function changePassword(deviceId: string, { current, new: wanted }: Passwords, isWeak: boolean, t: TFunction) {
  const explain = (result: SettingWriteResult, refusal: string) =>
    isUnanswered(result) ? t('NOTIFICATIONS.DEVICE_NOT_FOUND.MESSAGE') : refusal

  const login = await setDeviceSetting(deviceId, DEVICE_SETTING_LOGIN_PASSWORD, current)
  if (!login.status) return explain(login, t('DeviceSettings.ADMIN_PASSWORD.CURRENT_PASSWORD_ERROR'))
  if (wanted === current) return t('DeviceSettings.ADMIN_PASSWORD.SAME_PASSWORD_ERROR')

  const change = await setDeviceSettingCompound(deviceId, DEVICE_SETTING_CHANGE_PASSWORD, [
    { name: PASSWORD_OLD_PASSWORD, value: current, type: 'string' },
    { name: PASSWORD_NEW_PASSWORD, value: wanted, type: 'string' },
    { name: PASSWORD_WEAK_PASSWORD, value: isWeak, type: 'bool' },
  ])
  if (change.status) return undefined
  return explain(change, t('DeviceSettings.ADMIN_PASSWORD.FAILED_TO_SET_PASSWORD', 'The password could not be changed. Please try again.'))
}

export function PasswordChangeModal({ id, closeModal }: PasswordChangeModalProps) {
  const { t } = useTranslation()
  const deviceId = useDeviceId() ?? ''
  const [passwords, setPasswords] = useState<Passwords>({ current: '', new: '', repeated: '' })
  const [isWeakAllowed, setIsWeakAllowed] = useState(false)
  const [isBusy, setIsBusy] = useState(false)
  const [error, setError] = useState<string>()
  const firstField = useRef<HTMLInputElement>(null)

  const text = (key: string) => t(`DeviceSettings.ADMIN_PASSWORD.${key}`)
  const isDifferent = passwords.repeated !== '' && passwords.repeated !== passwords.new
  const isComplete = Object.values(passwords).every((password) => password.trim())
  const isValid = isComplete && !isDifferent && (isWeakAllowed || isStrongPassword(passwords.new))

  async function submit(event: FormEvent) {
    event.preventDefault()
    if (!isValid || isBusy) return
    setError(undefined)
    setIsBusy(true)
    const failure = await changePassword(deviceId, passwords, isWeakAllowed, t)
    flushSync(() => {
      setIsBusy(false)
      setError(failure)
    })
    // While it waited, the form could not keep the focus.
    if (failure) return firstField.current?.focus()
    log.info('Password changed successfully for device', deviceId)
    postNotificationI18n('NOTIFICATIONS.DEVICE_PASSWORD_SUCCESSFULLY_CHANGED', 'success')
    closeModal()
  }

  return (
    <Modal id={id} aria-labelledby="modal-content-title" onClose={closeModal}>
      <form className={styles.form} onSubmit={submit}>
        <ModalContent title={text('CHANGE_PASSWORD')}>
          <div className={styles.fields}>
            {FIELDS.map((field) => (
              <div key={field.name} className={styles.field}>
                <label htmlFor={field.id}>{text(field.label)}</label>
                <TextInputField
                  inputRef={field.name === 'current' ? firstField : undefined}
                  id={field.id}
                  editText={passwords[field.name]}
                  onChange={(password) => {
                    setError(undefined)
                    setPasswords({ ...passwords, [field.name]: password })
                  }}
                  hideInput
                  placeholder={text(field.placeholder)}
                  autoComplete={field.name === 'current' ? 'current-password' : 'new-password'}
                  disabled={isBusy}
                  invalid={field.name === 'repeated' && isDifferent}
                />
              </div>
            ))}
            <PasswordRequirements password={passwords.new} />
            <CheckBox
              id="use-weak-password-modal"
              label={text('WEAK_PASSWORD')}
              checked={isWeakAllowed}
              func={() => setIsWeakAllowed(!isWeakAllowed)}
              disabled={isBusy}
            />
            {isDifferent && <p className={styles.error}>{text('PASSWORD_UNMATCH')}</p>}
            {error && (
              <p role="alert" className={styles.error}>
                {error}
              </p>
            )}
          </div>
        </ModalContent>
        <ModalButtons>
          <Button onClick={closeModal}>{t('BUTTONS.CANCEL')}</Button>
          <Button id={`${id}-change-button`} type="submit" variant="primary" disabled={!isValid || isBusy}>
            {t('BUTTONS.APPLY')}
          </Button>
        </ModalButtons>
      </form>
    </Modal>
  )
}
