import { Menu } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { desktopBridge } from '../../bridge'
import { IconButton } from '../../components/Button/Button'
import { SvgClose } from '../../components/Icons/Icons'
import { SvgQuorra } from '../../components/logos'
import styles from './MiniLayout.module.css'

export function MiniTopBar({ openMenu }: { openMenu: () => void }) {
  const { t } = useTranslation()
  return (
    <header className={styles.topBar}>
      <IconButton label={t('GENERAL.CONTEXT_MENU')} onClick={openMenu}>
        <Menu strokeWidth={1.5} />
      </IconButton>
      <SvgQuorra title={t('GENERAL.QUORRA_LOGO')} />
      <IconButton label={t('BUTTONS.CLOSE')} onClick={() => desktopBridge.closeMiniWindow()}>
        <SvgClose />
      </IconButton>
    </header>
  )
}
