import { selectEnableWellbeingWidget } from '#shared/app-settings/selectors'
import type { IllustrationProps } from '../../components/Illustration/Illustration'
import { useAppSelector } from '../../state'

export interface LoginSlide {
  key: string
  /** Text keys of the heading and of the line below it. */
  name: string
  text: string
  scene: IllustrationProps['scene']
}

const slides: LoginSlide[] = [
  { key: 'connectivity', name: 'FTU.CONNECTIVITY.HEADER', text: 'FTU.CONNECTIVITY.TITLE', scene: 'connectivity' },
  {
    key: 'best-practices',
    name: 'FTU.BEST_PRACTICES.HEADER',
    text: 'FTU.BEST_PRACTICES.TITLE',
    scene: 'bestPractices',
  },
  { key: 'wellbeing', name: 'FTU.WELLBEING.HEADER', text: 'FTU.WELLBEING.TITLE', scene: 'wellbeing' },
]

export function useLoginCarouselItems(): LoginSlide[] {
  const isWellbeingOn = useAppSelector(selectEnableWellbeingWidget)
  return slides.filter(({ key }) => key !== 'wellbeing' || isWellbeingOn)
}
