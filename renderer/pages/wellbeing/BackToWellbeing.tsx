import { useTranslation } from 'react-i18next'
import { BackLink } from '../../components/BackLink/BackLink'

export function BackToWellbeing() {
  const { t } = useTranslation()
  return <BackLink linkTo="../wellbeing" linkText={t('WELLBEING.TITLE')} />
}
