import { useTranslation } from 'react-i18next'
import { desktopBridge } from '../../bridge'
import { Button } from '../../components/Button/Button'
import { Entry } from './Entry'

interface TenantInviteEntryProps {
  inviteId: string
  invitedByEmail?: string
  tenantName: string
}

export function TenantInviteEntry({ inviteId, invitedByEmail, tenantName }: TenantInviteEntryProps) {
  const { t } = useTranslation()
  return (
    <Entry
      title={t('ApplicationSettings.TenantInvitation.name')}
      actions={
        <>
          <Button variant="link" onClick={() => desktopBridge.rejectTenantInvitation(inviteId)}>
            {t('BUTTONS.DECLINE')}
          </Button>
          <Button onClick={() => desktopBridge.acceptTenantInvitation(inviteId)}>{t('BUTTONS.ACCEPT')}</Button>
        </>
      }
    >
      <p>{t('ApplicationSettings.TenantInvitation.description', { invitedByEmail, tenantName })}</p>
    </Entry>
  )
}
