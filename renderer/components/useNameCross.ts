import { useTranslation } from 'react-i18next'

/** What the cross beside the field of a device's name does: it gives the device its own name back, or else ends the editing. */
export function useNameCross(currentName: string, originalName = '') {
  const { t } = useTranslation()
  const ownName = originalName.trim()
  const restoresOwnName = ownName !== '' && ownName !== currentName
  return { restoresOwnName, label: restoresOwnName ? `${t('GENERAL.RESTORE_DEFAULTS')}: ${ownName}` : t('BUTTONS.CANCEL') }
}
