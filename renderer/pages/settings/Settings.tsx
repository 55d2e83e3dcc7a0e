import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { shallowEqual } from 'react-redux'
import { selectApplicationSettings } from '#shared/app-settings/selectors'
import { QRSidePanel } from '../../components/MobileAppQr/QRSidePanel'
import { Page } from '../../components/Page/Page'
import { useAppSelector } from '../../state'
import { categoriseApplicationSettings, selectSettingsContext } from './application-settings'
import { SettingsPanel } from './SettingsPanel'

/** The application's own settings. */
export function Settings() {
  const { t } = useTranslation()
  const settings = useAppSelector(selectApplicationSettings)
  const context = useAppSelector(selectSettingsContext, shallowEqual)
  const categories = useMemo(() => categoriseApplicationSettings(settings, context), [settings, context])
  return (
    <Page title={t('ApplicationSettings.TITLE')} fillHeight>
      <p className="visually-hidden">{t('ApplicationSettings.DESCRIPTION')}</p>
      <SettingsPanel categories={categories} sidePanelContent={<QRSidePanel />} />
    </Page>
  )
}
