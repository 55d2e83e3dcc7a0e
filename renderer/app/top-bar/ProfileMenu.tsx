import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { selectDataCollectionOff } from '#shared/app-settings/share-data'
import { FEEDBACK_URL } from '#shared/constants/links'
import { selectAuthUser, selectIsLoginLess, selectUserName } from '#shared/store/selectors'
import { useAnalytics } from '../../analytics/analytics'
import { desktopBridge } from '../../bridge'
import { SvgLogout, SvgMegaphone, SvgSupport } from '../../components/Icons/Icons'
import { useAppSelector } from '../../state'
import { ThemeSubmenu } from './ThemeSubmenu'
import styles from './ProfileMenu.module.css'

interface ProfileMenuProps {
  closeMenu: () => void
  isMenuOpen: boolean
}

export function ProfileMenu({ closeMenu, isMenuOpen }: ProfileMenuProps) {
  const { t, i18n } = useTranslation()
  const navigate = useNavigate()
  const analytics = useAnalytics()
  const userName = useAppSelector(selectUserName)
  const isSignedIn = useAppSelector(selectAuthUser) !== undefined
  const isLoginLess = useAppSelector(selectIsLoginLess)
  const hasSignIn = !useAppSelector(selectDataCollectionOff) && !isLoginLess

  const openSupport = () => {
    analytics.navClick('app://main/support', '/main/support', i18n.t('GENERAL.SUPPORT', 'Support', { lng: 'en' }))
    void navigate('/main/support')
  }
  const items = [
    { text: t('GENERAL.SUPPORT'), Icon: SvgSupport, run: openSupport },
    { text: t('GENERAL.FEEDBACK'), Icon: SvgMegaphone, run: () => desktopBridge.openExternalUrl(FEEDBACK_URL) },
  ]
  const signIn = isSignedIn
    ? { text: t('BUTTONS.LOG_OUT'), Icon: SvgLogout, run: desktopBridge.logout }
    : { text: t('BUTTONS.LOG_IN'), Icon: SvgLogout, run: desktopBridge.login }

  const item = ({ text, Icon, run }: typeof signIn) => (
    <button
      key={text}
      type="button"
      className={styles.item}
      tabIndex={isMenuOpen ? 0 : -1}
      onClick={() => {
        run()
        closeMenu()
      }}
    >
      <Icon size={16} />
      {text}
    </button>
  )

  return (
    <div className={styles.menu}>
      <div className={styles.user}>{userName || t('GENERAL.GUEST')}</div>
      {items.map(item)}
      <ThemeSubmenu isMenuOpen={isMenuOpen} />
      {hasSignIn && item(signIn)}
    </div>
  )
}
