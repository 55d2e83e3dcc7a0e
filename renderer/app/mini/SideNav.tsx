import { ExternalLink } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { NavLink } from 'react-router'
import { selectEnableCalendarWidget } from '#shared/app-settings/selectors'
import { desktopBridge } from '../../bridge'
import { IconButton } from '../../components/Button/Button'
import { classes } from '../../components/classes'
import { SvgCalendar, SvgClose, SvgDashboard, SvgDevices } from '../../components/Icons/Icons'
import { useAppSelector } from '../../state'
import styles from './MiniLayout.module.css'

interface SideNavProps {
  isOpen: boolean
  close: () => void
}

export function SideNav({ isOpen, close }: SideNavProps) {
  const { t } = useTranslation()
  const isCalendarOn = useAppSelector(selectEnableCalendarWidget)
  const links = [
    { to: '/mini/dashboard', text: 'DASHBOARD.TITLE', Icon: SvgDashboard },
    { to: '/mini/devices', text: 'DEVICES_PAGE.TITLE', Icon: SvgDevices },
    ...(isCalendarOn ? [{ to: '/mini/calendar', text: 'ApplicationSettings.Calendar.name', Icon: SvgCalendar }] : []),
  ]
  const openFullApp = () => {
    close()
    desktopBridge.openMainWindow()
    desktopBridge.closeMiniWindow()
  }
  return (
    <nav className={classes(styles.sideNav, isOpen && styles.open)} inert={!isOpen}>
      <IconButton label={t('BUTTONS.CLOSE')} onClick={close}>
        <SvgClose />
      </IconButton>
      {links.map(({ to, text, Icon }) => (
        <NavLink key={to} to={to} onClick={close}>
          <Icon />
          {t(text)}
        </NavLink>
      ))}
      <button type="button" onClick={openFullApp}>
        <ExternalLink size={16} strokeWidth={1.5} />
        {t('GENERAL.OPEN_FULL_APP')}
      </button>
    </nav>
  )
}
