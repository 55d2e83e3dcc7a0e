import { useTranslation } from 'react-i18next'
import styles from './Carousel.module.css'

export interface CarouselBulletsProps {
  count: number
  active: number
  goTo: (slide: number) => void
}

export function CarouselBullets({ count, active, goTo }: CarouselBulletsProps) {
  const { t } = useTranslation()
  return (
    <div className={styles.bullets}>
      {Array.from({ length: count }, (_, slide) => (
        <button
          key={slide}
          type="button"
          className={styles.bullet}
          aria-label={t('CAROUSEL.GO_TO_SLIDE', { slideNumber: slide + 1 })}
          aria-current={slide === active}
          onClick={() => goTo(slide)}
        />
      ))}
    </div>
  )
}
