import { useTranslation } from 'react-i18next'
import { BackLink } from '../../components/BackLink/BackLink'

export function BackToDevices() {
  const { t } = useTranslation()
  return <BackLink linkTo="../devices" linkText={t('DEVICES_PAGE.TITLE')} />
}
