import { useTranslation } from 'react-i18next'
import { PRIVACY_POLICY_URL, TERMS_OF_SERVICE } from '#shared/constants/links'
import { selectUserEmail, selectUserName } from '#shared/store/selectors'
import { GenericLabel, type SettingLabelProps } from '../../../components/Setting/GenericLabel'
import { useSettingTranslation } from '../../../components/Setting/texts'
import { useAppSelector } from '../../../state'
import { ExternalLink } from './ExternalLink'

export function LoginLabel({ setting, id }: SettingLabelProps) {
  const { settingName } = useSettingTranslation(setting)
  const name = useAppSelector(selectUserName)
  const email = useAppSelector(selectUserEmail)
  const account = (
    <>
      {name}
      <br />
      {email}
    </>
  )
  return <GenericLabel id={id} setting={setting} title={settingName} description={name || email ? account : <Terms />} />
}

/** What ends the sentence about terms and privacy where that isn't the English full stop. The Japanese one ends without a mark. */
const STOPS: Partial<Record<string, string>> = { ja: '', zh: '。' }

function Terms() {
  const { t, i18n } = useTranslation()
  const text = (key: string) => t(`ApplicationSettings.Login.${key}`)
  return (
    <>
      {text('DESCRIPTION_INTRO')}
      <ExternalLink url={TERMS_OF_SERVICE}>{text('DESCRIPTION_TERMS')}</ExternalLink> {text('DESCRIPTION_AND')}
      <ExternalLink url={PRIVACY_POLICY_URL}>{text('DESCRIPTION_PRIVACY')}</ExternalLink>
      {STOPS[i18n.language.slice(0, 2)] ?? '.'}
    </>
  )
}
