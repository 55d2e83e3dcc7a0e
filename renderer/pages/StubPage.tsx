import { useTranslation } from 'react-i18next'

/** A page whose content isn't built yet: its frame and its title. */
export function StubPage({ title }: { title: string }) {
  const { t } = useTranslation()
  return <h1>{t(title)}</h1>
}
