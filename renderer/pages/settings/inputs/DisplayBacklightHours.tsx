import { useTranslation } from 'react-i18next'
import { SvgInfoCircle } from '../../../components/Icons/Icons'
import type { SettingInputProps } from '../../../components/Setting/input'
import { Tooltip } from '../../../components/Tooltip/Tooltip'
import styles from './inputs.module.css'

/** For how many hours a monitor's backlight has been on in total. */
export function DisplayBacklightHours({ setting, internalState: hours }: SettingInputProps<number>) {
  const { t } = useTranslation()
  if (hours === undefined) return null
  return (
    <>
      <span className={styles.badge}>
        {hours} {t(`${setting.textKey}.UNIT`)}
      </span>
      <Tooltip content={t(`${setting.textKey}.INFO_TOOLTIP`)} placement="bottom-left" usePortal>
        <button type="button" className={styles.info} aria-label={t(`${setting.textKey}.INFO_ARIA_LABEL`)}>
          <SvgInfoCircle />
        </button>
      </Tooltip>
    </>
  )
}
