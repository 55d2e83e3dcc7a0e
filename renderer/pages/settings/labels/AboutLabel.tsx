import { useTranslation } from 'react-i18next'
import { EULA_URL, PRIVACY_POLICY_URL } from '#shared/constants/links'
import { GenericLabel, type SettingLabelProps } from '../../../components/Setting/GenericLabel'
import { ExternalLink } from './ExternalLink'
import styles from '../../../components/Setting/GenericLabel.module.css'

export function AboutLabel({ setting, id }: SettingLabelProps) {
  const { t } = useTranslation()
  const text = (key: string) => t(`ApplicationSettings.AboutQuorra.${key}`)
  return (
    <GenericLabel
      id={id}
      setting={setting}
      title={text('name')}
      description={
        <span className={styles.lines}>
          <ExternalLink url={PRIVACY_POLICY_URL}>{text('DESCRIPTION_PRIVACY_POLICY')}</ExternalLink>
          <ExternalLink url={EULA_URL}>{text('DESCRIPTION_EULA')}</ExternalLink>
          <br />
          {text('DESCRIPTION_COPYRIGHT')}
        </span>
      }
    />
  )
}
