import type { ReactElement } from 'react'
import { Trans, useTranslation } from 'react-i18next'

interface MarkedTextProps {
  i18nKey: string
  /** Shown literally, even if they look like markup. */
  values?: Record<string, string>
  /** The element for each tag in the text, by the tag's name. */
  components: Record<string, ReactElement>
}

/** A text of the catalogue in which tags make parts look different, for example bold. */
export function MarkedText(props: MarkedTextProps) {
  const { t } = useTranslation()
  return <Trans t={t} {...props} tOptions={{ interpolation: { escapeValue: true } }} shouldUnescape />
}
