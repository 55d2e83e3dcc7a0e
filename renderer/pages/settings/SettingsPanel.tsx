import { useMemo, useRef, useState, type ReactNode } from 'react'
import { flushSync } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { ADMIN_CATEGORY } from '#shared/constants/navigation'
import type { SettingCategory } from '#shared/device-settings/types'
import { selectSettingCategoriesWithNotifications } from '#shared/notifications/toasts'
import { classes } from '../../components/classes'
import { SvgSearch } from '../../components/Icons/Icons'
import { useAppSelector } from '../../state'
import { AdminGate } from './AdminGate'
import { distinctIds } from './categories'
import { buildSearchIndex, findSettings } from './search'
import { SettingItem } from './SettingItem'
import { useCategoryScroll } from './useCategoryScroll'
import styles from './SettingsPanel.module.css'

export interface SettingsPanelProps {
  categories: readonly SettingCategory[]
  /** Shown under the categories. */
  sidePanelContent?: ReactNode
}

/** The settings of a device or of the application: searchable, with a way to each category. */
export function SettingsPanel({ categories, sidePanelContent }: SettingsPanelProps) {
  const { t } = useTranslation()
  const [searchText, setSearchText] = useState('')
  const list = useRef<HTMLDivElement>(null)
  const notified = useAppSelector(selectSettingCategoriesWithNotifications)

  const rows = useMemo(() => {
    const categoryIds = distinctIds(categories.map(({ category, order }) => ({ name: category, order })))
    const settings = categories.flatMap((category) => category.settings)
    const settingIds = distinctIds(settings.map(({ id, order }) => ({ name: id, order })))
    return { categoryIds, settingIds: new Map(settings.map((setting, index) => [setting, settingIds[index]])) }
  }, [categories])
  const index = useMemo(() => buildSearchIndex(categories, t), [categories, t])
  const found = useMemo(() => (searchText ? findSettings(index, searchText) : undefined), [index, searchText])
  const scroll = useCategoryScroll(list, rows.categoryIds, searchText !== '')

  const titleOf = ({ category }: SettingCategory) => t(`SETTINGS.${category}.TITLE`, { defaultValue: category })

  function search(text: string) {
    setSearchText(text)
    list.current?.scrollTo({ top: 0 })
  }

  function showCategory(id: string) {
    // The list has to be whole again before the category's place in it is known.
    flushSync(() => setSearchText(''))
    scroll.scrollTo(id)
  }

  return (
    <div className={styles.panel}>
      <div className={styles.side}>
        <div className={styles.search}>
          <SvgSearch className={styles.searchIcon} />
          <input
            type="search"
            id="settings-search-input"
            className={styles.searchField}
            placeholder={t('GENERAL.SEARCH_SETTINGS')}
            aria-label={t('GENERAL.SEARCH_SETTINGS')}
            aria-controls="settings-container"
            value={searchText}
            onChange={(event) => search(event.target.value)}
          />
        </div>
        <nav className={styles.categories} aria-label={t('SETTINGS.TITLE')}>
          {categories.map((category, place) => {
            const id = rows.categoryIds[place]!
            const isSelected = id === scroll.selected
            return (
              <button
                key={id}
                type="button"
                id={`category-button-${id}`}
                data-testid={`${category.category.toLowerCase()}-category`}
                className={classes(styles.category, isSelected && styles.selected)}
                aria-current={isSelected || undefined}
                onClick={() => showCategory(id)}
              >
                <span data-name={titleOf(category)}>{titleOf(category)}</span>
                {notified[category.category] && <span id={`category-notification-${id}`} className={styles.dot} />}
              </button>
            )
          })}
        </nav>
        {sidePanelContent}
      </div>

      <div ref={list} id="settings-container" className={styles.list} onScroll={scroll.onScroll} onScrollEnd={scroll.onScrollEnd}>
        {categories.map((category, place) => {
          const id = rows.categoryIds[place]!
          const settings = category.settings.map((setting) => (
            <div key={setting.id} hidden={found && !found.has(setting)}>
              <SettingItem setting={setting} elementId={rows.settingIds.get(setting)} />
            </div>
          ))
          return (
            <section
              key={id}
              aria-labelledby={`category-header-${id}`}
              hidden={found && !category.settings.some((setting) => found.has(setting))}
            >
              <h3 id={`category-header-${id}`} data-category={category.category} data-id={id}>
                {titleOf(category)}
              </h3>
              <div className={styles.settings}>
                {category.category === ADMIN_CATEGORY ? <AdminGate>{settings}</AdminGate> : settings}
              </div>
            </section>
          )
        })}
      </div>
    </div>
  )
}
