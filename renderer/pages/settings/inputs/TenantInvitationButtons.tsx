import { useTranslation } from 'react-i18next'
import { selectPendingInvitations } from '#shared/store/selectors'
import { desktopBridge } from '../../../bridge'
import { Button } from '../../../components/Button/Button'
import type { SettingInputProps } from '../../../components/Setting/input'
import { useAppSelector } from '../../../state'

export function TenantInvitationButtons({ disabled, ariaDescribedBy }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const [invitation] = useAppSelector(selectPendingInvitations)
  if (!invitation) return null
  return (
    <>
      <Button disabled={disabled} aria-describedby={ariaDescribedBy} onClick={() => desktopBridge.rejectTenantInvitation(invitation.id)}>
        {t('BUTTONS.DECLINE')}
      </Button>
      <Button
        variant="primary"
        disabled={disabled}
        aria-describedby={ariaDescribedBy}
        onClick={() => desktopBridge.acceptTenantInvitation(invitation.id)}
      >
        {t('BUTTONS.ACCEPT')}
      </Button>
    </>
  )
}
