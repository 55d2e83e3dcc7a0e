import { useTranslation } from 'react-i18next'
import { Page } from '../components/Page/Page'

/** A page whose content isn't built yet: its frame and its title. */
export function StubPage({ title }: { title: string }) {
  const { t } = useTranslation()
  return <Page title={t(title)} />
}
