import type { CSSProperties } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useLocation } from 'react-router'
import { selectAvailableAppSoftwareUpdate } from '#shared/app-settings/selectors'
import { useAnalytics } from '../../analytics/analytics'
import { classes } from '../../components/classes'
import { keyWrapOnClickSimple } from '../../components/keyWrapOnClickSimple'
import { Tooltip } from '../../components/Tooltip/Tooltip'
import { useAppSelector } from '../../state'
import { selectHasOfferedDeviceUpdate } from '../notifications/offered-updates'
import { type NavBarEntry, useNavBarIcons } from './useNavBarIcons'
import styles from './Navbar.module.css'

const lastPart = (address: string) => address.slice(address.lastIndexOf('/') + 1)

export function Navbar({ disabled }: { disabled: boolean }) {
  const { t, i18n } = useTranslation()
  const analytics = useAnalytics()
  const entries = useNavBarIcons()
  const page = useLocation().pathname.split('/')[2]
  const active = disabled ? -1 : entries.findIndex(({ url }) => lastPart(url) === page)

  const hasDeviceUpdate = useAppSelector(selectHasOfferedDeviceUpdate)
  const hasAppUpdate = useAppSelector(selectAvailableAppSoftwareUpdate) !== null
  const dots: Record<string, boolean> = { '/main/devices': hasDeviceUpdate, '/main/settings': hasAppUpdate }

  const reportPageView = ({ name, url }: NavBarEntry) => {
    const path = url.replace('/main', '')
    analytics.navClick(`app://${path.slice(1)}`, path, i18n.t(name, { lng: 'en' }) || name)
  }

  return (
    <nav className={classes(styles.navbar, disabled && styles.disabled)}>
      {active >= 0 && <span className={styles.indicator} style={{ '--position': active } as CSSProperties} />}
      {entries.map((entry, index) => {
        const title = t(entry.name) || entry.url
        const id = `navbar-link-${entry.name || entry.key}`
        return (
          <Tooltip key={entry.key} content={title} placement="right" useFrameBackground>
            <Link
              to={entry.url}
              role="button"
              id={id}
              data-testid={id}
              className={styles.entry}
              aria-label={title}
              aria-current={index === active ? 'page' : undefined}
              aria-disabled={disabled || undefined}
              tabIndex={disabled ? -1 : undefined}
              onClick={(event) => (disabled ? event.preventDefault() : reportPageView(entry))}
              onKeyDown={keyWrapOnClickSimple((event) => event.currentTarget.click(), [' '])}
            >
              <entry.Icon />
              {dots[entry.url] && <span className={styles.dot} />}
            </Link>
          </Tooltip>
        )
      })}
    </nav>
  )
}
