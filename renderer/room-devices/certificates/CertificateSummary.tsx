import { useTranslation } from 'react-i18next'
import { formatDay } from '../../i18n/dates'
import type { Certificate } from './normalized-certs'

/** A certificate's purpose, issuer and last day, which tell it from others of the same name. */
export function CertificateSummary({ id, certificate }: { id?: string; certificate: Certificate }) {
  const { t, i18n } = useTranslation()
  const { issuer, valid_date, type, usage } = certificate
  const text = (key: string) => t(`DeviceSettings.CERTIFICATES.${key}`)
  const kind = usage ? t(`MODALS.INSTALL_CERTIFICATE.CERTIFICATE_TYPE.${usage}`, { defaultValue: usage }) : type
  return (
    <small id={id}>
      {[
        kind,
        issuer && `${text('ISSUED_BY')}: ${issuer}`,
        // No-break spaces keep the date on one line.
        valid_date && `${text('EXPIRATION_DATE')}: ${formatDay(valid_date, i18n.language)}`.replaceAll(' ', '\u00a0'),
      ]
        .filter(Boolean)
        .join(' · ')}
    </small>
  )
}
