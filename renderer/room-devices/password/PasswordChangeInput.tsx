import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../components/Button/Button'
import type { SettingInputProps } from '../../components/Setting/input'
import { PasswordChangeModal } from './PasswordChangeModal'

/** Changes the password that protects the administration of a device. */
export function PasswordChangeInput({ id, disabled, ariaDescribedBy }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <Button id={`${id}-change-password-btn`} disabled={disabled} aria-describedby={ariaDescribedBy} onClick={() => setIsOpen(true)}>
        {t('BUTTONS.CHANGE_PASSWORD')}
      </Button>
      {isOpen && <PasswordChangeModal id={`${id}-password-change-modal`} onClose={() => setIsOpen(false)} />}
    </>
  )
}
