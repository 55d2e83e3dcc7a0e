import { useTranslation } from 'react-i18next'
import { Button } from '../../../components/Button/Button'
import type { SettingInputProps } from '../../../components/Setting/input'
import { useAppSelector } from '../../../state'

/** Connects or disconnects the user's calendar. Setting the account that is already connected disconnects it. */
export function CalendarButton({ id, changeCallback, disabled, ariaDescribedBy }: SettingInputProps<string>) {
  const { t } = useTranslation()
  const account = useAppSelector((state) => state.msAuthReducer.user.email)
  return (
    <Button id={id} disabled={disabled} aria-describedby={ariaDescribedBy} onClick={() => changeCallback(account ?? '')}>
      {t(`ApplicationSettings.Calendar.${account ? 'altButtonText' : 'buttonText'}`)}
    </Button>
  )
}
