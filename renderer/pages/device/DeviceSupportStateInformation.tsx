import { useTranslation } from 'react-i18next'
import { SupportDataState } from '#shared/constants/support-state'
import { SvgInfoCircle } from '../../components/Icons/Icons'
import { Tooltip } from '../../components/Tooltip/Tooltip'
import styles from './DeviceOverview.module.css'

/** Says that the application supports this device only in part, or that the device is no longer maintained. */
export function DeviceSupportStateInformation({ supportState }: { supportState: string }) {
  const { t } = useTranslation()
  const key = supportState === SupportDataState.END_OF_LIFE ? 'END_OF_LIFE' : 'LIMITED_DEVICE_SUPPORT'
  const text = t(`DETAIL.OVERVIEW.${key}`)
  const explanation = t(`DETAIL.OVERVIEW.TOOLTIPS.${key}`)
  return (
    <Tooltip content={explanation}>
      <span role="status" aria-label={`${text}. ${explanation}`} className={styles.supportState}>
        {text}
        <SvgInfoCircle />
      </span>
    </Tooltip>
  )
}
