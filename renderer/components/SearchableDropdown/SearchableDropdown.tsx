import { type KeyboardEvent, type ReactNode, useEffect, useId, useLayoutEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { classes } from '../classes'
import { hasLeft } from '../focus'
import { SvgCaretDown, SvgLock } from '../Icons/Icons'
import styles from './SearchableDropdown.module.css'

export interface SearchableDropdownOption {
  value: string
  label: string
  locked?: boolean
  /** Shown after the label, for example the strength of a Wi-Fi network. */
  signalIcon?: ReactNode
}

export interface SearchableDropdownProps {
  options: SearchableDropdownOption[]
  value?: string
  onChange: (value: string) => void
  placeholder?: string
  className?: string
  disabled?: boolean
  invalid?: boolean
  /** While open, a filter box takes the trigger's place. */
  searchable?: boolean
  /** Low rows, for small cards. */
  compact?: boolean
  ariaLabel?: string
  ariaDescribedBy?: string
}

export function SearchableDropdown(props: SearchableDropdownProps) {
  const { options, value, onChange, className, disabled = false, searchable = false, compact = false, ariaLabel } = props
  const { t } = useTranslation()
  const placeholder = props.placeholder ?? t('DROPDOWN.SELECT_PLACEHOLDER')
  const name = ariaLabel || placeholder
  const listId = `options-panel-${useId()}`
  const optionId = (position: number) => `${listId}-option-${position}`

  const [open, setOpen] = useState(false)
  const [query, setQuery] = useState('')
  const [active, setActive] = useState(-1)
  const [offered, setOffered] = useState('')

  const root = useRef<HTMLDivElement>(null)
  const trigger = useRef<HTMLDivElement>(null)
  const filterBox = useRef<HTMLInputElement>(null)
  const list = useRef<HTMLDivElement>(null)
  const returnsFocus = useRef(false)

  const selected = options.find((option) => option.value === value)
  const matching = searchable ? options.filter(({ label }) => label.toLowerCase().includes(query.toLowerCase())) : options

  // The selected option, else the first, is active whenever the list opens or offers something else.
  const offering = open ? JSON.stringify([value, ...matching.map((option) => option.value)]) : ''
  if (offering !== offered) {
    setOffered(offering)
    setActive(
      open
        ? Math.max(
            0,
            matching.findIndex((option) => option.value === value),
          )
        : -1,
    )
  }

  useLayoutEffect(() => {
    if (open) {
      list.current?.showPopover({ source: root.current! })
      filterBox.current?.focus()
    } else if (returnsFocus.current) {
      returnsFocus.current = false
      trigger.current?.focus()
    }
  }, [open])

  useLayoutEffect(() => {
    list.current?.querySelector('[data-active]')?.scrollIntoView({ block: 'nearest' })
  }, [active, offered])

  useEffect(() => {
    if (!open) return
    const closeFromOutside = (event: PointerEvent) => {
      if (!root.current?.contains(event.target as Node)) setOpen(false)
    }
    document.addEventListener('pointerdown', closeFromOutside, true)
    return () => document.removeEventListener('pointerdown', closeFromOutside, true)
  }, [open])

  function toggle(opens: boolean) {
    if (disabled) return
    setQuery('')
    setOpen(opens)
  }

  function close() {
    returnsFocus.current = true
    toggle(false)
  }

  function pick(option: SearchableDropdownOption | undefined) {
    if (!option) return
    onChange(option.value)
    close()
  }

  function handleKeyDown(event: KeyboardEvent) {
    // Until a character is put together, the keys belong to the input method.
    if (disabled || event.nativeEvent.isComposing) return
    const typesSpace = event.key === ' ' && open && searchable
    const actions: Record<string, () => void> = {
      ArrowDown: () => (open ? setActive(Math.min(active + 1, matching.length - 1)) : toggle(true)),
      ArrowUp: () => open && setActive(Math.max(active - 1, 0)),
      Enter: () => (open ? pick(matching[active]) : toggle(true)),
      ' ': () => (open ? pick(matching[active]) : toggle(true)),
    }
    // A dialog around the list takes Escape only once the list is closed.
    if (open) actions.Escape = close
    const action = actions[event.key]
    if (!action || typesSpace) return
    event.preventDefault()
    event.stopPropagation()
    action()
  }

  const extras = (option: SearchableDropdownOption) => (
    <>
      {option.locked && <SvgLock />}
      {option.signalIcon}
    </>
  )

  return (
    <div
      ref={root}
      className={classes(styles.dropdown, compact && styles.compact, className)}
      onBlur={(event) => hasLeft(root.current, event) && toggle(false)}
    >
      {searchable && open ? (
        <input
          ref={filterBox}
          className={styles.trigger}
          role="combobox"
          aria-autocomplete="list"
          aria-controls={listId}
          aria-expanded
          aria-activedescendant={matching[active] && optionId(active)}
          aria-invalid={props.invalid || undefined}
          aria-label={name}
          aria-describedby={props.ariaDescribedBy}
          placeholder={placeholder}
          value={query}
          onChange={(event) => setQuery(event.target.value)}
          onKeyDown={handleKeyDown}
        />
      ) : (
        <div
          ref={trigger}
          className={styles.trigger}
          role="combobox"
          aria-haspopup="listbox"
          aria-controls={listId}
          aria-expanded={open}
          aria-disabled={disabled}
          aria-invalid={props.invalid || undefined}
          aria-activedescendant={matching[active] && optionId(active)}
          aria-label={name}
          aria-describedby={props.ariaDescribedBy}
          tabIndex={disabled ? -1 : 0}
          onClick={() => toggle(!open)}
          onKeyDown={handleKeyDown}
        >
          {ariaLabel && <span className="visually-hidden">{ariaLabel} </span>}
          <span className={classes(styles.label, !selected && styles.placeholder)}>{selected?.label ?? placeholder}</span>
          {selected && extras(selected)}
        </div>
      )}
      <SvgCaretDown className={styles.caret} />
      {open && (
        // Keeps the focus where it is while the pointer picks.
        <div
          ref={list}
          id={listId}
          className={styles.list}
          popover="manual"
          role="listbox"
          aria-label={name}
          onMouseDown={(event) => event.preventDefault()}
        >
          {matching.map((option, position) => (
            <div
              key={option.value}
              id={optionId(position)}
              className={styles.option}
              role="option"
              aria-selected={option.value === value}
              data-active={position === active || undefined}
              tabIndex={-1}
              onClick={() => pick(option)}
            >
              <span className={styles.label}>{option.label}</span>
              {extras(option)}
            </div>
          ))}
          {matching.length === 0 && (
            <div className={styles.empty} role="status">
              {t('No results found')}
            </div>
          )}
        </div>
      )}
    </div>
  )
}
