import { useTranslation } from 'react-i18next'
import { selectPendingInvitations } from '#shared/store/selectors'
import { GenericLabel, type SettingLabelProps } from '../../../components/Setting/GenericLabel'
import { useAppSelector } from '../../../state'

/** Who has invited the user, and to which organisation. */
export function TenantInvitationLabel({ setting, id }: SettingLabelProps) {
  const { t } = useTranslation()
  const [invitation] = useAppSelector(selectPendingInvitations)
  return (
    <GenericLabel
      id={id}
      setting={setting}
      title={t('ApplicationSettings.TenantInvitation.name')}
      description={invitation && t('ApplicationSettings.TenantInvitation.description', { ...invitation })}
    />
  )
}
