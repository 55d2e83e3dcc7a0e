import { type CSSProperties, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { findHindrance } from '#shared/notifications/reminders'
import { classes } from '../../components/classes'
import { useAppSelector } from '../../state'
import styles from './DualSpinner.module.css'

const WORDS = 'SETTINGS.Notifications & Device alerts.WELLNESS'
const DESCRIPTIONS = 'DASHBOARD.WELLBEING_CARD'
const STROKE = 7

export interface DualSpinnerProps {
  /** The minutes on the outer ring. By default those between two hydration reminders. */
  outerValue?: number
  /** The minutes on the inner ring. By default those between two movement reminders. */
  innerValue?: number
  disabled?: boolean
}

/** Shows as two rings how often the hydration and movement reminders come. */
export function DualSpinner({ outerValue, innerValue, disabled = false }: DualSpinnerProps) {
  const { t } = useTranslation()
  const { hydration, movement } = useAppSelector((state) => state.wellbeingReducer.wellbeing)
  const isHydrationOn = useAppSelector((state) => !findHindrance(state, 'hydration'))
  const isMovementOn = useAppSelector((state) => !findHindrance(state, 'movement'))
  const [hovered, setHovered] = useState<string>()

  const rings = [
    {
      name: 'outer',
      size: 100,
      isOn: isHydrationOn,
      minutes: outerValue ?? hydration.frequency,
      word: 'HYDRATE',
      description: 'HYDRATION_DESCRIPTION',
    },
    {
      name: 'inner',
      size: 76,
      isOn: isMovementOn,
      minutes: innerValue ?? movement.frequency,
      word: 'VISION',
      description: 'MOVEMENT_DESCRIPTION',
    },
  ]
  const shown = rings.filter(({ isOn }) => isOn || disabled)
  const descriptions = rings.filter(({ isOn }) => isOn).map(({ description, minutes }) => t(`${DESCRIPTIONS}.${description}`, { minutes }))
  const partOf = (name: string) => ({
    className: classes(styles[name], hovered && (hovered === name ? styles.highlighted : styles.faded)),
    onPointerEnter: disabled ? undefined : () => setHovered(name),
    onPointerLeave: () => setHovered(undefined),
  })

  return (
    <span className={classes(styles.spinner, disabled && styles.disabled)}>
      <span className={styles.rings} aria-hidden>
        {shown.map(({ name, size, minutes }) => (
          <svg
            key={name}
            width={size}
            height={size}
            viewBox={`0 0 ${size} ${size}`}
            style={{ '--progress': minutes } as CSSProperties}
            {...partOf(name)}
          >
            <circle cx={size / 2} cy={size / 2} r={(size - STROKE) / 2} strokeWidth={STROKE} />
            {/* The ring is full at 180 minutes, the longest time between two reminders. */}
            <circle className={styles.share} cx={size / 2} cy={size / 2} r={(size - STROKE) / 2} strokeWidth={STROKE} pathLength={180} />
          </svg>
        ))}
        {!disabled && (
          <span className={styles.numbers}>
            {shown.map(({ name, minutes }) => (
              <span key={name} {...partOf(name)}>
                <b>{minutes}</b> {t('WELLBEING.MIN')}
              </span>
            ))}
          </span>
        )}
      </span>
      <span className={styles.words} aria-hidden>
        {shown.map(({ name, word }, index) => (
          <span key={name}>
            {index > 0 && <span className={styles.bar}> | </span>}
            <span {...partOf(name)}>{t(`${WORDS}.${word}`)}</span>
          </span>
        ))}
      </span>
      <span className="visually-hidden" aria-live="polite">
        {[...descriptions, t(`${DESCRIPTIONS}.BUTTON_TEXT`)].join(' ')}
      </span>
    </span>
  )
}
