import { useTranslation } from 'react-i18next'
import { selectIsLoginLess, selectUserEmail } from '#shared/store/selectors'
import { desktopBridge } from '../../../bridge'
import { Button } from '../../../components/Button/Button'
import type { SettingInputProps } from '../../../components/Setting/input'
import { useAppSelector } from '../../../state'

/** Signs in to the cloud, or out of it. */
export function LoginButton({ id, disabled, ariaDescribedBy }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const isLoggedIn = Boolean(useAppSelector(selectUserEmail))
  if (useAppSelector(selectIsLoginLess)) return null
  return (
    <Button
      id={id}
      disabled={disabled}
      aria-describedby={ariaDescribedBy}
      onClick={() => (isLoggedIn ? desktopBridge.logout() : desktopBridge.login())}
    >
      {t(isLoggedIn ? 'BUTTONS.LOG_OUT' : 'BUTTONS.LOG_IN')}
    </Button>
  )
}
